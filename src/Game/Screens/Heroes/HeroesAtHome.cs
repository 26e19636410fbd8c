using Engine.Content;
using Engine.Injection;
using Engine.Objects;
using R3;
using Talvik.Roster;
using Talvik.Squad;
using Talvik.UI;

namespace Talvik.Screens.Heroes;

/// <summary>Lets the heroes who are not in the squad stand about, so that everybody who was found is seen at home.</summary>
public sealed class HeroesAtHome : Behaviour
{
    /// <summary>Where they stand, the best places first.</summary>
    [Authored(Required = true)] private TemplateStand[] _stands = [];

    [Inject] private readonly CharacterService _characterService = null!;
    [Inject] private readonly SquadService _squadService = null!;

    protected override void OnStarted() =>
        Keep(_characterService.ObserveUnlockedCharacters().CombineLatest(_squadService.ObserveCurrentSquadCharacters(),
            static (found, squad) => found.Except(squad).ToList()).Subscribe(Show));

    private void Show(List<CharacterConfig> heroes)
    {
        for (int i = 0; i < _stands.Length; i++) _stands[i].Show(heroes.ElementAtOrDefault(i)?.VisualsTemplate);
    }
}
