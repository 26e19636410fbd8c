using static Talvik.Generation.DungeonInstanceDefinition;
using Engine.Injection;
using Engine.Streams;
using R3;
using Talvik.Entities;
using Talvik.Generation;
using Talvik.Rewards;
using Talvik.Roster;

namespace Talvik.Worlds;

public sealed partial class LevelEntryService
{
    private readonly CurrentValue<DungeonTheme?> _branchInfoTheme = new(null);
    private readonly CurrentValue<EnemyPreviewScreenModel?> _enemyPreviewScreenModel = new(null);

    [Inject] private readonly RewardIconAssets _rewardIconAssets = null!;

    /// <summary>None while the line-up is closed.</summary>
    public Observable<EnemyPreviewScreenModel?> ObserveEnemyPreviewModel() => _enemyPreviewScreenModel;

    public void ShowEnemyPreviewScreen(IReadOnlyCollection<EnemyConfig> enemies, string title) => _enemyPreviewScreenModel.Value = new()
    {
        Title = title,
        Elements = ElementIcons(enemies),
        Enemies = [.. enemies.Select(static enemy => new EnemyPanelModel(enemy, showElementIcon: false))],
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

    private static List<ElementIconModel> ElementIcons(IEnumerable<EnemyConfig> enemies) =>
        GeneratedDungeonData.ElementsOf(enemies).ConvertAll(static element => new ElementIconModel(element));
}
