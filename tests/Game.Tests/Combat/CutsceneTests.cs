/*
 * Plays the room scene through key presses and checks the cutscene in which a summon enters.
 * Charge comes first in each test: it sets the summon, waits for a running fight and fills the
 * charge, after which the E key calls the summon. From then on the tests follow the cutscene
 * service's active flag, and compare what the fight, the HUD and the stage do while it is set with
 * what they do once it has cleared.
 */
using Engine.Figures;
using Engine.Ui;
using Fights;
using R3;
using Talvik.Abilities;
using Talvik.Cutscenes;
using Talvik.Encounters;
using Talvik.Fight;
using Talvik.Parties;
using Talvik.Stats;
using Talvik.Summons;
using Talvik.UI;

namespace Game.Tests.Combat;

public class CutsceneTests
{
    [Fact]
    public void A_summon_is_shown_while_the_fight_holds_still_and_cast_afterwards()
    {
        using var play = Play.Scene("room");
        var party = Charge(play);
        var (scenes, hud) = (play.Service<CutsceneService>(), HudElement.All);
        using var watch = play.Service<UIService>().ObserveHudVisible().Subscribe(visible => hud = visible);
        // Starts a cooldown, so that there is a running timer which the cutscene has to hold.
        party.PartyAbilitySet.TriggerPotionCooldown();

        play.Press("<Keyboard>/e");
        // Read after the press and compared exactly at the end: any time that passed for the party
        // during the cutscene would make the two differ. Blows are counted from here for the same
        // reason.
        float untilPotion = party.PartyAbilitySet.PotionsCooldownTimer.RemainingSeconds;
        int blows = 0;
        using var watchBlows = play.Service<CombatService>().OnHealthChanged.Subscribe(_ => blows++);
        play.For(0.5f);
        Assert.Equal((true, HudElement.None), (scenes.IsCutsceneActive, hud));
        Assert.Contains(play.Find("summon-stage/stage/creature").GetAllBelow<Model>(), model => model.Figure == "summon.mascot-bear");
        Assert.All(party.Members, hero => Assert.Equal(0, hero.Stats.GetStatValue(Stat.TimeScale)));
        Assert.Equal(AbilityAvailabilityState.CannotCastOther,
            party.Members[0].AbilitySet.CanCast(party.Members[0].AbilitySet.ActionList[0]));

        // Stops at the first step without a cutscene, before the fight has gone on, so the timer
        // and the blows can still be compared with their values from the start.
        play.Until(() => !scenes.IsCutsceneActive, seconds: 5);
        Assert.Equal((untilPotion, 0), (party.PartyAbilitySet.PotionsCooldownTimer.RemainingSeconds, blows));
        // The HUD, the spent charge and the emptied stage are looked at one frame later than the
        // timer.
        play.Frame();
        Assert.Equal((HudElement.All, 0), (hud, party.PartySummonAbility!.ChargeModule.Progress));
        Assert.Empty(play.Find("summon-stage/stage/creature").Children);
    }

    /// <summary>A picture without anything in it looks like a fault of the game, even for a moment.</summary>
    [Fact]
    public void Something_is_seen_at_every_moment_while_the_summon_enters()
    {
        using var play = Play.Scene("room");
        Charge(play);
        var (scenes, cover) = (play.Service<CutsceneService>(), play.Find("summon-stage/black"));
        play.Press("<Keyboard>/e");
        float darkest = 0;
        // A frame runs before the flag is first asked, so the loop doesn't depend on the cutscene
        // being active right after the press.
        do
        {
            play.Frame();
            // What is seen of the cover is the product of both alphas: a group at 0.5 over a sheet
            // at 1 hides half of the picture.
            darkest = MathF.Max(darkest, cover.Get<CanvasGroup>()!.Alpha * cover.Find("sheet")!.Get<Image>()!.Colour.A);
        }
        while (scenes.IsCutsceneActive);
        // The lower bound shows that the cover does come in; the upper one leaves at least 0.3 of
        // the picture visible at its darkest.
        Assert.InRange(darkest, 0.3f, 0.7f);
    }

    [Theory]
    [InlineData(0)] // it gets dark
    [InlineData(0.3f)]
    [InlineData(0.88f)] // the light comes back
    public void What_is_pressed_while_the_summon_enters_is_done_right_after(float pressed)
    {
        using var play = Play.Scene("room");
        play.Equip();
        var party = Charge(play);
        var skill = party.Members[0].AbilitySet.Abilities.Find(static ability => ability.Type == AbilityType.PhysicalAbility)!;
        // The skill must be ready beforehand, or its own cooldown could be the reason why it isn't
        // cast later.
        play.Until(() => skill.CanCast(target: null), seconds: 20);
        List<Ability> cast = [];
        // Potions and skills are told by different ability sets, so both feed one list.
        using var drinks = party.PartyAbilitySet.AbilityCastSuccess.Subscribe(cast.Add);
        using var strikes = party.Members[0].AbilitySet.AbilityCastSuccess.Subscribe(cast.Add);

        play.Press("<Keyboard>/e");
        play.For(pressed);
        play.Press("<Keyboard>/q");
        play.Press("<Keyboard>/1");
        // Presses are held back during the cutscene, not carried out. Once it is over, 0.6 seconds
        // are given for both, and other casts may be in the list as well.
        Assert.Empty(cast);
        play.Until(() => !play.Service<CutsceneService>().IsCutsceneActive, seconds: 5);
        play.For(0.6f);
        Assert.Contains(party.PartyAbilitySet.PotionAbilities[0], cast);
        Assert.Contains(skill, cast);
    }

    [Fact]
    public void A_cutscene_that_is_cut_off_holds_nobody_back()
    {
        using var play = Play.Scene("room");
        Charge(play);
        play.Press("<Keyboard>/e");
        play.For(0.5f);
        // The stage vanishes in the middle of the entrance, so the cutscene can't come to its own
        // end. The flag must clear within a frame all the same, or the fight would stay held.
        play.Find("summon-stage").Destroy();
        play.Frame();
        Assert.False(play.Service<CutsceneService>().IsCutsceneActive);
    }

    [Fact]
    public void The_summon_has_its_entrance_once_in_a_run_and_whoever_comes_too_late_can_be_called_again()
    {
        using var play = Play.Scene("room");
        var party = Charge(play);
        var (scenes, summon) = (play.Service<CutsceneService>(), party.PartySummonAbility!);
        play.Press("<Keyboard>/e");
        play.For(0.5f);
        Assert.True(scenes.IsCutsceneActive);
        play.Until(() => !scenes.IsCutsceneActive, seconds: 5);
        play.For(6);
        play.Service<EncounterService>().SetEventCompletion(true);
        // This summon had more than six seconds in the fight, so its charge stays spent when the
        // event is completed.
        Assert.True(summon.ChargeModule.Progress < 1);

        play.Service<EncounterService>().SetEventCompletion(false);
        // A second call in the same run: it spends the charge again, as the progress below 1
        // shows, but brings no cutscene.
        summon.Recharge();
        play.Press("<Keyboard>/e");
        play.For(0.5f);
        Assert.False(scenes.IsCutsceneActive);
        Assert.True(summon.ChargeModule.Progress < 1);
        // Now the event ends half a second after the call, which is too late for the summon to be
        // of use, and the full charge is given back.
        play.Service<EncounterService>().SetEventCompletion(true);
        Assert.Equal(1, summon.ChargeModule.Progress);
    }

    /// <summary>The fight runs, and somebody can be called.</summary>
    private static Party Charge(Play play)
    {
        var party = play.Party();
        play.Service<SummonService>().SetPlayerSummon(play.Asset<SummonAbility>("summons/mascot-bear"));
        var (rooms, fight) = (play.Service<EncounterService>(), play.Service<CombatService>());
        // The summon ability may still be null right after the summon is set, and it can be
        // charged only once it is there. Waiting for an active foe as well makes sure that there
        // is a fight to hold still.
        play.Until(() => rooms.InEvent && party.PartySummonAbility != null && fight.ActiveEnemies.Length > 0, seconds: 15);
        party.PartySummonAbility!.ChargeModule.FullyCharge();
        play.Frame();
        return party;
    }
}
