using Engine.Injection;
using Engine.Streams;
using R3;
using Talvik.Encounters;
using Talvik.Generation;
using Talvik.Run;
using Talvik.Tutorials;
using Talvik.UI;
using Talvik.Worlds;

namespace Talvik.Quests;

/// <summary>Shows the realms' quests: their screen, the tracker and banner of a run, and the badge of the realm button.</summary>
public sealed class QuestService
{
    private readonly CurrentValue<QuestScreenContext?> _context = new(null);

    [Inject] private readonly DungeonService _dungeonService = null!;
    [Inject] private readonly DungeonThemeService _dungeonThemeService = null!;
    [Inject] private readonly WorldService _worldService = null!;
    [Inject] private readonly EncounterService _encounterService = null!;
    [Inject] private readonly FtueService _ftueService = null!;

    /// <summary>Always the newest: the realm screen opens the next fulfilled quest while the closing of one is still being told.</summary>
    private Observable<QuestScreenContext?> Context => _context.Select(_ => _context.Value);

    /// <param name="rewardFlowCallback">Told true when a claim begins, and false when its rewards have been put away.</param>
    public void ShowQuestScreen(DungeonInstanceDefinition level, bool allowClosing, Action<bool>? rewardFlowCallback) =>
        _context.Value = new QuestScreenContext(level, allowClosing, rewardFlowCallback);

    public Observable<bool> ObserveQuestScreenVisible() => Context.Select(static context => context != null).DistinctUntilChanged();

    /// <summary>All quests of the realm; none while the screen is closed.</summary>
    public Observable<QuestScreenModel?> ObserveQuestScreenModel() =>
        ObserveScreen(context => _dungeonService.ObserveDungeonState(context.Level).Select(state => AllRows(context, state)));

    /// <summary>Only the quest that counts now; none while the screen is closed.</summary>
    public Observable<QuestScreenModel?> ObserveActiveQuestScreenModel() => ObserveScreen(context => _dungeonService
        .ObserveDungeonState(context.Level).CombineLatest(_dungeonService.ObserveActiveRealmQuestProgress(), (state, active) =>
        {
            var (quest, progress) = active.Quest != null ? active : (_dungeonService.GetCurrentQuest(context.Level), state.QuestProgress);
            List<QuestEntryContainerModel> rows = [];
            if (quest != null) rows.Add(Row(context, quest, progress, QuestState.Active, state.EvolutionLevel));
            return rows;
        }));

    /// <summary>Has the run's quest only in rooms that can further it.</summary>
    public Observable<HudQuestTrackerModel?> ObserveCurrentRealmQuestModel() => _dungeonService.ObserveCurrentDungeon().CombineLatest(
        _encounterService.CurrentEncounter, _dungeonService.ObserveActiveRealmQuestProgress(), (realm, room, active) => realm == null
            ? null
            : new HudQuestTrackerModel(CanProgress(active.Quest, room) ? active.Quest : null, active.Progress)
            {
                OnClicked = () => ShowQuestScreen(realm, allowClosing: true, rewardFlowCallback: null),
            });

    /// <summary>Told once in the run that fulfils its quest, as soon as no foe is left who would spoil the joy.</summary>
    public Observable<Unit> ObserveFulfilled() => _dungeonService.ObserveQuestOpen().Skip(1)
        .Select(isOpen => isOpen || _dungeonService.ActiveRealmQuestProgress.Quest == null
            ? Observable.Empty<bool>()
            : _encounterService.ObserveEventComplete.Where(static isCalm => isCalm).Take(1))
        .Switch().AsUnitObservable();

    /// <summary>For each room that is entered; none unless it can further an unfinished quest.</summary>
    public Observable<QuestBannerModel?> ObserveQuestBannerModel() => _encounterService.CurrentEncounter.Select(room =>
        _dungeonService.ActiveRealmQuestProgress is ({ } quest, var progress) && progress < quest.TargetValue && CanProgress(quest, room)
            ? new QuestBannerModel(quest, progress)
            : null);

    /// <summary>Counts the quests that can be claimed in open worlds, or else tells of a new one. Silent during lessons.</summary>
    public Observable<CtaModel> ObserveAnyQuestsCta() => _worldService.ObserveWorldStates().CombineLatest(
        _ftueService.ObserveInTutorial(),
        _dungeonService.ObserveDungeonStates(),
        (worlds, inLesson, _) => inLesson ? new CtaModel(visible: false) : CreateCta(worlds));

    private CtaModel CreateCta(Dictionary<WorldDefinition, WorldState> worlds)
    {
        var realms = worlds.Where(static entry => !entry.Value.Locked).Select(static entry => entry.Key.DungeonDefinition)
            .Where(realm => _dungeonService.GetCurrentQuest(realm) != null).ToList();
        int claimable = realms.Count(_dungeonService.CanClaimRealmQuest);
        bool anyNew = realms.Exists(realm => _dungeonService.GetDungeonState(realm).NewQuest);
        return claimable > 0 ? new CtaModel(claimable) : new CtaModel(anyNew);
    }

    private static bool CanProgress(RealmQuest? quest, EncounterConfig? room) => room != null && quest?.Objective.CanProgress(room) == true;

    private Observable<QuestScreenModel?> ObserveScreen(Func<QuestScreenContext, Observable<List<QuestEntryContainerModel>>> observeRows) =>
        Context.Select(context => context == null
            ? Observable.Return<QuestScreenModel?>(null)
            : observeRows(context).Select(QuestScreenModel? (rows) => CreateScreen(context, rows))).Switch();

    private QuestScreenModel CreateScreen(QuestScreenContext context, List<QuestEntryContainerModel> rows) => new()
    {
        QuestEntries = rows,
        RealmTheme = context.Level.DungeonDefinition.Theme,
        CurrentRealmLevel = _dungeonService.GetDungeonState(context.Level).EvolutionLevel,
        AllowClosing = context.AllowClosing,
        OnCloseClicked = () =>
        {
            _dungeonService.MarkQuestsAsSeen([context.Level]);
            _context.Value = null;
        },
    };

    private List<QuestEntryContainerModel> AllRows(QuestScreenContext context, DungeonState state)
    {
        List<QuestEntryContainerModel> rows = [];
        foreach (var (level, data) in context.Level.DungeonDefinition.EvolutionLevels.Index())
        {
            if (data.Quest is not { } quest) continue;
            var (questState, progress) = (level - state.EvolutionLevel) switch
            {
                > 0 => (QuestState.Hidden, 0),
                < 0 => (QuestState.Claimed, quest.TargetValue),
                _ => (state.QuestProgress < quest.TargetValue ? QuestState.Active : QuestState.Complete, state.QuestProgress),
            };
            rows.Add(Row(context, quest, progress, questState, level, () => Claim(context)));
        }
        return rows;
    }

    private QuestEntryContainerModel Row(
        QuestScreenContext context, RealmQuest quest, float progress, QuestState state, int level, Action? claim = null) =>
        QuestEntryContainerModel.Create(quest, progress, progress, state, level,
            _dungeonThemeService.GetLinkedThemes(context.Level.DungeonDefinition.Theme), claim);

    private void Claim(QuestScreenContext context)
    {
        if (!_dungeonService.CanClaimRealmQuest(context.Level)) return; // or the caller would wait for the end of a flow that never began
        context.RewardFlowCallback?.Invoke(true);
        _dungeonService.ClaimRealmQuest(context.Level, () => context.RewardFlowCallback?.Invoke(false));
        if (!context.AllowClosing) _context.Value = null;
    }

    private sealed record QuestScreenContext(DungeonInstanceDefinition Level, bool AllowClosing, Action<bool>? RewardFlowCallback);
}
