using Engine.Loop;
using Engine.Ui;
using R3;
using Talvik.Abilities;
using Talvik.Encounters;
using Talvik.Entities;
using Talvik.Inventory;
using Talvik.Potions;
using Talvik.Roster;
using Talvik.Screens.CombatHud;
using Talvik.Screens.Guidance;
using Talvik.StatusEffects;
using Talvik.Tutorials;

namespace Game.Tests.Story;

/// <summary>The steps of lessons that act in a run, tried on Odell and Bruna in an empty arena.</summary>
public sealed class RunStepTests : IDisposable
{
    private readonly Play _play = Play.Scene("tests/story");

    private Character Bruna => _play.Hero("Bruna");
    private Character Odell => _play.Hero("Odell");

    public void Dispose() => _play.Dispose();

    [Fact]
    public void A_card_is_taught_in_a_fight_only_and_its_key_counts_as_the_tap()
    {
        var rooms = _play.Service<EncounterService>();
        rooms.ClearEvent();
        _play.Foe("creaky-chair");
        _play.Teach(new TapAbilityCardTutorialStepObjective().With("requiredCharacter", Bruna.Config));
        Bruna.AbilitySet.ActionList[1].ChargeModule.FullyCharge();
        _play.For(1);
        Assert.Null(_play.Lessons().FingerPointer);

        rooms.TriggerEvent();
        _play.Until(() => _play.Lessons().FingerPointer != null, seconds: 15);
        _play.Press("<Keyboard>/1");
        Assert.Equal(0, GameTime.Scale);
        _play.Press("<Keyboard>/2");
        _play.Until(() => !_play.IsTeaching(), seconds: 3);
        Assert.NotEqual(AbilityPhase.Idle, Bruna.AbilitySet.ActionList[1].State.Phase);
    }

    [Fact]
    public void The_finger_does_not_wait_for_a_fallen_hero()
    {
        _play.Foe("creaky-chair");
        _play.Teach(new TapAbilityCardTutorialStepObjective().With("requiredCharacter", Bruna.Config));
        _play.Until(() => _play.Lessons().FingerPointer != null, seconds: 15);
        Bruna.Stats.Fell();
        Assert.Null(_play.Lessons().FingerPointer);
        Assert.Equal(1, GameTime.Scale);
    }

    [Fact]
    public void Only_the_listed_heroes_and_their_cards_are_seen()
    {
        var spot = new Vector3(4, 0, 5);
        var only = new AbstractDungeonTutorialStepObjective.CharacterPosition { Character = Bruna.Config, ForceOffset = true, NewPos = spot };
        _play.Teach(new CompleteRoomTutorialStepObjective().With("forceCharacters", new[] { only }.ToList()));
        Assert.Equal((false, true), (Odell.Object.Active, Bruna.Object.Active));
        Assert.True(Vector3.Distance(spot, Bruna.Transform.Position) < 1.5f);
        Assert.Equal(["bruna"], Cards());

        _play.Teach(new GenericDungeonTutorialStepObjective().With("hideAbilityCards", true));
        Assert.Empty(Cards());
        _play.Teach(new GenericDungeonTutorialStepObjective().With("showAbilityCards", true));
        Assert.Equal(["bruna"], Cards());

        static IEnumerable<string> Cards() =>
            GameLoop.Current.Scenes.FindAll<CombatCharacterPanelViewModel>().Select(card => card.Model!.CharacterId);
    }

    [Theory]
    [InlineData(false, 0, 1)]
    [InlineData(false, 2, 2)]
    [InlineData(false, 9, 3)]
    [InlineData(true, 0, 3)]
    public void Fallen_foes_are_counted_although_they_fade_away(bool all, int required, int expected)
    {
        var foes = new[] { _play.Foe("dust-bunny"), _play.Foe("dust-bunny"), _play.Foe("dust-bunny") };
        _play.Teach(new KillEnemyTutorialStepObjective().With("allEnemiesDead", all).With("requiredDeadEnemies", required));
        int fallen = 0;
        while (_play.IsTeaching())
        {
            foes[fallen].Fell();
            foes[fallen++].Object.DestroyNow();
        }
        Assert.Equal(expected, fallen);
    }

    [Fact]
    public void A_foe_casts_on_cue_although_its_ability_is_not_charged()
    {
        _play.Service<EncounterService>().ClearEvent();
        var chair = _play.Foe("creaky-chair");
        Ability? cast = null;
        chair.Set().AbilityCastSuccess.Subscribe(ability => cast = ability);
        chair.Ability(1).EnterCooldownState();
        _play.Teach(new ForceAbilityTutorialStepObjective().With("enemy", _play.Asset<EnemyConfig>("foes/creaky-chair"))
            .With("abilityIndex", 1).With("abilityUsageDelay", 1f));
        Assert.True(_play.IsTeaching());
        _play.Until(() => !_play.IsTeaching(), seconds: 1);
        Assert.Same(chair.Ability(1), cast);
    }

    [Fact]
    public void The_party_is_rigged_and_stays_so()
    {
        _play.Service<EncounterService>().ClearEvent();
        var padded = new StatusEffectConfig().With("statusEffect", _play.Asset<StatusEffect>("statuses/padded")).With("duration", 60f);
        var spot = new MoveCharacterTutorialStep.CharacterPosition { Character = Bruna.Config, Position = new Vector3(5, 0, 5) };
        CharacterConfig[] bruna = [Bruna.Config];
        Odell.Stats.Fell();
        _play.Teach(
            new HealPartyTutorialStepObjective(),
            new ApplyStatusEffectTutorialStepObjective().With("character", Bruna.Config).With("statusEffect", padded),
            new LockMovementTutorialStepObjective().With("charactersToLock", bruna),
            new MoveCharacterTutorialStep().With("characters", new[] { spot }.ToList()));
        _play.For(2);
        Assert.Equal(Odell.Stats.GetMaxHealth(), Odell.Stats.Health);
        Assert.True(Bruna.Stats.StatusEffects!.HasStatusEffect(padded.StatusEffect!));
        Assert.True(Vector3.Distance(spot.Position, Bruna.Transform.Position) < 0.2f);

        _play.Teach(
            new ApplyStatusEffectTutorialStepObjective().With("character", Bruna.Config).With("removeStatusEffect", true),
            new UnlockMovementTutorialStepObjective().With("charactersToUnlock", bruna));
        Assert.False(Bruna.Stats.StatusEffects.HasStatusEffect(padded.StatusEffect!));
        Assert.True(Bruna.Movement.CanMove());
    }

    [Fact]
    public void A_button_step_waits_for_its_anchor_and_then_stops_the_game_until_the_potion_is_drunk()
    {
        var bottle = _play.Asset<PotionItemDefinition>("items/potion-health");
        _play.Service<InventoryService>().AddItem(new InventoryItemQuantity(bottle, 1), updateSave: false);
        _play.Service<PotionsService>().SetPotions([bottle], triggerSave: false);
        _play.Foe("dust-bunny");
        Bruna.Stats.Change(-1000);
        _play.Teach(new TapPotionButtonTutorialStepObjective().With("uiElementName", "late").With("pauseGame", true)
            .With("darkenAndBlock", true).With("potionAbility", bottle.Ability));
        Assert.Equal(1, GameTime.Scale);
        _play.Ui.Find("hud/power").Add(new TutorialUI().With("id", "late"));
        Assert.Equal(0, GameTime.Scale);
        float before = Bruna.Stats.Health;
        _play.TapFinger();
        _play.For(2);
        Assert.True(!_play.IsTeaching() && Bruna.Stats.Health > before + 200);
    }

    [Fact]
    public void A_helper_points_at_an_unused_card_but_rests_during_a_lesson()
    {
        _play.Foe("sir-rattle");
        var task = new TapAbilityCardTask().With("repeatable", false);
        task.Activate();
        _play.For(2);
        Assert.Null(_play.Lessons().FingerPointer);
        _play.Until(() => _play.Lessons().FingerPointer != null, seconds: 15);

        _play.Teach(new ShowPostFtuePopupStep());
        _play.For(4);
        Assert.Null(_play.Lessons().FingerPointer);
        _play.Ui.Click("after-lessons/panel/dismiss");
        _play.TapFinger();
        _play.Until(() => _play.Lessons().FingerPointer == null, seconds: 3);
        Assert.Contains(new[] { Odell, Bruna }, hero => hero.AbilitySet.ActionList[1].State.Phase != AbilityPhase.Idle);
        task.ClearDisposables();
    }

    [Fact]
    public void Helpers_of_anchors_point_at_what_is_seen_and_leave_the_finger_of_others_alone()
    {
        var auto = _play.Ui.Get<Toggle>("hud/auto");
        var enable = new EnableAutoPlayTask().With("autoPlayUiElement", "hud_autoplay");
        auto.Object.Active = false;
        enable.Activate();
        Assert.Null(_play.Lessons().FingerPointer);
        auto.Object.Active = true;
        _play.TapFinger();
        enable.Activate();
        Assert.True(auto.On && _play.Lessons().FingerPointer == null);

        var tap = new TapUIButtonTask().With("uiElementName", "hud_autoplay");
        tap.Activate();
        Assert.NotNull(_play.Lessons().FingerPointer);
        _play.Lessons().ShowFingerPointer(_play.Ui.Get<Button>("hud/speed"));
        tap.ClearDisposables();
        Assert.NotNull(_play.Lessons().FingerPointer);
    }
}
