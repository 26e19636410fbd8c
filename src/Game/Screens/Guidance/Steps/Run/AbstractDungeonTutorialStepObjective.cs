using Engine.Content;
using Engine.Loop;
using Engine.Streams;
using R3;
using Talvik.Encounters;
using Talvik.Entities;
using Talvik.Fight;
using Talvik.Generation;
using Talvik.Navigation;
using Talvik.Parties;
using Talvik.Roster;
using Talvik.Run;
using Talvik.Screens.CombatHud;
using Talvik.Stats;
using Talvik.Tutorials;
using Talvik.Worlds;

namespace Talvik.Screens.Guidance;

/// <summary>
/// A step during a run. Before its own business it may start the run, place and hide heroes, force the first fight, and hide or show
/// cards and anchors. Nothing of that is undone when it ends.
/// </summary>
public abstract class AbstractDungeonTutorialStepObjective : AbstractTutorialStepObjective
{
    /// <summary>Starts a run through the realm below.</summary>
    [Authored] private bool _forceLevel;
    [Authored] private DungeonInstanceDefinition? _dungeonInstanceDefinition;

    /// <summary>Hides the cards of the affected heroes.</summary>
    [Authored] private bool _hideAbilityCards;

    /// <summary>Shows the cards of the affected heroes who are there, and hides all others.</summary>
    [Authored] private bool _showAbilityCards;

    /// <summary>Heroes whose cards are hidden or shown; all if empty.</summary>
    [Authored] private List<CharacterConfig> _affectedAbilityCards = [];

    /// <summary>Ids of anchors to hide.</summary>
    [Authored(Names = NameKind.Anchor)] private List<string> _uiElementsToHide = [];

    /// <summary>Ids of anchors to show.</summary>
    [Authored(Names = NameKind.Anchor)] private List<string> _uiElementsToShow = [];

    /// <summary>If any are listed, only these heroes are seen.</summary>
    [Authored] private List<CharacterPosition> _forceCharacters = [];

    /// <summary>The party's next event begins without their walking there.</summary>
    [Authored] private bool _forceCombat;

    private DungeonService? _dungeonService;

    internal override bool IsLost => _dungeonService?.IsInRun == false;

    private protected IPartyService PartyService { get; private set; } = null!;
    private protected EncounterService EncounterService { get; private set; } = null!;
    private protected CombatService CombatService { get; private set; } = null!;

    /// <summary>From the start of a forced run until the old scene is gone.</summary>
    private protected bool LevelLoading { get; private set; }

    public static void ForcePosition(CharacterPosition position, Character character)
    {
        if (!position.ForceOffset) return;
        character.Movement.WarpTo(position.NewPos);
        character.Transform.Position = position.NewPos;
    }

    public override void Initialize()
    {
        base.Initialize();
        PartyService = Container.Resolve<IPartyService>();
        EncounterService = Container.Resolve<EncounterService>();
        CombatService = Container.Resolve<CombatService>();
        _dungeonService = Container.Resolve<DungeonService>();
        if (_forceLevel) StartRun(_dungeonInstanceDefinition ?? throw new InvalidOperationException("A forced level needs a realm."));
        if (_forceCombat)
        {
            Keep(Container.Resolve<NavigationService>().ObserveActivePartyNode.Where(static node => node?.NodeType == PartyNodeType.Event)
                .Take(1).Subscribe(static node => node!.ForceTrigger()));
        }
        Keep(EncounterService.ObserveSpawnPosition.WhereNotNull().Take(1).DelayFrame(2, StreamTime.Delays)
            .SelectMany(_ => PartyService.ObservePlayerPartyMembers.Take(1)).Subscribe(PlaceHeroes));
        Watch(PartyService.ObservePlayerPartyMembers, ArrangeParty);
        Keep(Ftue.ObserveTutorialUI().Subscribe(anchors =>
        {
            foreach (string id in _uiElementsToHide) anchors.GetValueOrDefault(id)?.Object.Active = false;
            foreach (string id in _uiElementsToShow) anchors.GetValueOrDefault(id)?.Object.Active = true;
        }));
    }

    /// <summary>Tells what the player did while the lesson still spoke of it: the fight's time stands still meanwhile.</summary>
    private protected static bool IsJustNow(double moment) => moment > GameTime.Seconds - 0.1;

    /// <summary>The first living foe of that kind, if a kind is given.</summary>
    private protected BaseStats? FindEnemy(EnemyConfig? kind) => CombatService.AliveEnemies.FirstOrDefault(enemy => enemy.Id == kind?.Id);

    /// <summary>Unlike a run that the player chooses, this one does not enable revives.</summary>
    private void StartRun(DungeonInstanceDefinition realm)
    {
        LevelLoading = true;
        _dungeonService!.SetCurrentLevel(realm, null);
        LevelLoading = Container.Resolve<LevelEntryService>().StartRun(realm, hasLeft: () => LevelLoading = false);
    }

    private CharacterPosition? EntryOf(Character member) => _forceCharacters.Find(entry => entry.Character == member.Config);

    private void PlaceHeroes(Character[] members)
    {
        foreach (var member in members)
            if (EntryOf(member) is { } entry) ForcePosition(entry, member);
    }

    /// <summary>The cards are looked for again a frame later: the HUD may learn of the party after this step.</summary>
    private void ArrangeParty(Character[] members, CompositeDisposable group)
    {
        if (_forceCharacters.Count > 0)
            foreach (var member in members) member.ToggleActive(EntryOf(member) != null);
        var cards = new CompositeDisposable();
        group.Add(cards);
        FollowCards(cards);
        group.Add(Observable.NextFrame().Subscribe(_ =>
        {
            PlaceHeroes(members);
            FollowCards(cards);
        }));
    }

    private void FollowCards(CompositeDisposable group)
    {
        group.Clear();
        if (!_hideAbilityCards && !_showAbilityCards && _forceCharacters.Count == 0) return;
        foreach (var card in Guide.Views<CombatCharacterPanelViewModel>(withInactive: true))
            group.Add(card.ObserveModelUpdated.Subscribe(model => card.Object.Active = IsShown(model?.CharacterId) ?? card.Object.Active));
    }

    /// <returns>None for a card that stays as it is.</returns>
    private bool? IsShown(string? hero)
    {
        bool affected = _affectedAbilityCards.Count == 0 || _affectedAbilityCards.Exists(character => character.Id == hero);
        if (_hideAbilityCards) return affected ? false : null;
        if (!_showAbilityCards) return _forceCharacters.Exists(entry => entry.Character.Id == hero);
        return affected && PartyService.LocalPlayerPartyValue?.Members.Any(member => member.Runs && member.Config.Id == hero) == true;
    }

    public sealed class CharacterPosition
    {
        [Authored(Required = true)] public CharacterConfig Character = null!;

        /// <summary>Moves the hero to the position below.</summary>
        public bool ForceOffset;
        public Vector3 NewPos;
    }
}
