/*
 * Drives two popups of the realm preview, each from one stored value whose null means closed. The
 * line-up stores its finished model, and a click on another foe replaces it whole. The side path
 * popup stores just the theme; its model is built anew whenever the realm, the dungeon states or
 * the squad's power change.
 */
using static Talvik.Generation.DungeonInstanceDefinition;
using Engine.Injection;
using Engine.Streams;
using R3;
using Talvik.Counters;
using Talvik.Entities;
using Talvik.Generation;
using Talvik.Rewards;
using Talvik.Roster;

namespace Talvik.Worlds;

public sealed partial class LevelEntryService
{
    /// <summary>
    /// Added to the end of a foe's note if that foe is wary.
    /// </summary>
    private const string NeverTwice = "Never falls for the same trick twice in a row.";

    /// <summary>
    /// Set by a click on a side path's card in the preview, and cleared when the popup is
    /// dismissed.
    /// </summary>
    private readonly CurrentValue<DungeonTheme?> _branchInfoTheme = new(null);
    private readonly CurrentValue<EnemyPreviewScreenModel?> _enemyPreviewScreenModel = new(null);

    [Inject] private readonly RewardIconAssets _rewardIconAssets = null!;
    /// <summary>
    /// Counts meetings by the foe's name. At 0 the note opens with the rumour on a line of its own,
    /// followed by the advice; from the first meeting on, the advice stands alone.
    /// </summary>
    [Inject] private readonly ValueTrackerService _valueTrackerService = null!;

    /// <summary>None while the line-up is closed.</summary>
    public Observable<EnemyPreviewScreenModel?> ObserveEnemyPreviewModel() => _enemyPreviewScreenModel;

    /// <param name="asked">The foe whose note is read first; a click on another one turns to theirs.</param>
    public void ShowEnemyPreviewScreen(IReadOnlyCollection<EnemyConfig> enemies, string title, EnemyConfig asked) =>
        _enemyPreviewScreenModel.Value = new()
        {
            Title = title,
            Elements = ElementIcons([asked]),
            Enemies = [.. enemies.Select(enemy => new EnemyPanelModel(enemy, showElementIcon: true)
            {
                OnClicked = () => ShowEnemyPreviewScreen(enemies, title, enemy),
            })],
            NoteName = asked.Name,
            Note = (_valueTrackerService.GetValue(TrackerKeyConstants.MeetFoe + asked.Name) == 0 ? $"{asked.Rumour}\n" : "")
                + asked.Advice + (asked.IsWary ? $" {NeverTwice}" : ""),
            OnDismissClicked = () => _enemyPreviewScreenModel.Value = null,
        };

    /// <summary>None while no branch theme is looked at.</summary>
    public Observable<BranchThemeInfoPopupModel?> ObserveBranchThemeInfoModel() => _branchInfoTheme.CombineLatest(
        dungeonService.ObserveCurrentDungeon(), dungeonService.ObserveDungeonStates(), squadService.ObserveCurrentSquadPowerLevel(),
        (theme, realm, _, power) => theme == null || realm == null
            ? null
            : new BranchThemeInfoPopupModel(theme, realm, power, _rewardIconAssets)
            {
                OnDismissClicked = () => _branchInfoTheme.Value = null,
            });

    /// <summary>
    /// Serves both the line-up, which passes just the foe asked about, and the preview, which
    /// passes all foes but the boss.
    /// </summary>
    private static List<ElementIconModel> ElementIcons(IEnumerable<EnemyConfig> enemies) =>
        GeneratedDungeonData.ElementsOf(enemies).ConvertAll(static element => new ElementIconModel(element));
}
