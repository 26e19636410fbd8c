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
/// Calls attention to the hero on a formation slot while the player can pay for their next rank, or for their next level: then only to the
/// one of the squad who lags behind most, since the same coins would pay for anybody.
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
        (_watchesRank ? _characterService.ObserveRankUpCharacters() : _characterService.ObserveLevelUpCharacters())
        .CombineLatest(_squadService.ObserveCurrentSquadCharacters(), _slot.ObserveFigure(), _ftueService.ObserveInTutorial(),
            (ready, squad, figure, inLesson) =>
                !inLesson && Called(squad.Intersect(ready)).Any(hero => hero.VisualsTemplate == figure)
                    ? new IEntityCtaProvider.Cta(_priority, _icon) : null);

    private IEnumerable<CharacterConfig> Called(IEnumerable<CharacterConfig> ready) =>
        _watchesRank ? ready : ready.OrderBy(hero => _characterService.State(hero).Level).Take(1);
}
