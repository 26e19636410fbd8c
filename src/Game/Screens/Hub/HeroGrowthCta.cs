using Engine.Content;
using Engine.Injection;
using Engine.Objects;
using Engine.Ui;
using R3;
using Talvik.Roster;
using Talvik.Screens.Heroes;
using Talvik.Squad;
using Talvik.Tutorials;

namespace Talvik.Screens.Hub;

/// <summary>
/// Calls attention to one hero on a formation slot: the one whom the rewards of a run name too. The same coins would pay for anybody, and
/// several signs at once would say nothing.
/// </summary>
public sealed class HeroGrowthCta : Behaviour, IEntityCtaProvider
{
    [Authored(Required = true)] private FormationSlotViewModel _slot = null!;

    /// <summary>Watches the next rank instead of the next level.</summary>
    [Authored] private bool _watchesRank;
    [Authored(Required = true)] private Sprite _icon = null!;

    /// <summary>Of several calls on one object, the largest is shown.</summary>
    [Authored] private int _priority;

    [Inject] private readonly CharacterService _characterService = null!;
    [Inject] private readonly SquadService _squadService = null!;
    [Inject] private readonly FtueService _ftueService = null!;

    public Observable<IEntityCtaProvider.Cta?> ObserveCta() =>
        _squadService.ObserveWhoCanGrow().CombineLatest(_slot.ObserveFigure(), _ftueService.ObserveInTutorial(),
            (called, figure, inLesson) => !inLesson && called != null && called.VisualsTemplate == figure
                && _characterService.CanRankUpCharacter(called) == _watchesRank ? new IEntityCtaProvider.Cta(_priority, _icon) : null);
}
