/*
 * Checks what AutoCombatService casts for a party, and when. The constructor stores a config that
 * allows auto-casting, then builds the service by hand from the skirmish's services and its own
 * settings. The abilities differ in strength, so the health the foe loses tells which one was
 * cast.
 */
using Talvik.Abilities;
using Talvik.Config;
using Talvik.Encounters;
using Talvik.Fight;
using Talvik.Parties;
using Talvik.Settings;

namespace Game.Tests.Combat;

public sealed class AutoCombatTests : IDisposable
{
    private readonly Skirmish _fight = new();
    private readonly SettingsService _settings = new(new Silence().Mixer, "", "", "");
    private readonly AutoCombatService _autoCombat;

    public AutoCombatTests()
    {
        _fight.Get<IConfigService>().UpsertConfig(new AutoCombatConfig { AutoCastAbilities = true, AutoCastSummonAbility = true });
        _autoCombat = new AutoCombatService(_fight.Get<IConfigService>(), _fight.Get<IPartyService>(),
            _fight.Get<EncounterService>(), _settings, _fight.Get<CombatService>(), _fight.Get<CardAdviceService>());
    }

    [Fact]
    public void Auto_play_casts_the_supercharge_or_else_the_own_ability_and_leaves_plain_attacks_alone()
    {
        var foe = _fight.Foe(new(0, 0, 2));
        // Strike(1) takes 10 health, Strike(10) takes 100 and the supercharge 500. The drop to 900
        // is therefore the first hero's second ability alone, with no plain attack from either
        // hero.
        var party = _fight.Party(mana: 100, [Strike(1), Strike(10), Supercharge()], [Strike(1)]);
        _fight.For(0.5f);
        Assert.Equal(1000, foe.Health);

        _settings.SetAutoPlayActive(true);
        _fight.Frame();
        _fight.Frame();
        Assert.Equal(900, foe.Health, 0.1f);

        // Until now the supercharge was not ready. Once charged it goes first: 900 - 500 = 400.
        party.Members[0].Stats.Ability(2).ChargeModule.FullyCharge();
        _fight.Frame();
        _fight.Frame();
        Assert.Equal(400, foe.Health, 0.1f);
    }

    [Fact]
    public void Auto_play_rests_between_fights()
    {
        var foe = _fight.Foe(new(0, 0, 2));
        _fight.Party(mana: 100, [Strike(1), Strike(1)]);
        // With the event cleared, a full second of auto play must cost the foe nothing, though
        // mana and an ability are there.
        _fight.Get<EncounterService>().ClearEvent();
        _settings.SetAutoPlayActive(true);
        _fight.For(1);
        Assert.Equal(1000, foe.Health);
    }

    public void Dispose()
    {
        // The service goes before the skirmish whose services it was built from.
        _autoCombat.Dispose();
        _fight.Dispose();
    }

    private static Ability Strike(float multiplier) =>
        Make.Ability(recast: 100, onCast: new AbilityDamageModule().With("damageMultiplier", multiplier / 10));

    private static Ability Supercharge()
    {
        var ability = Strike(50);
        ability.ChargeModule = new AbilitySuperchargeModule();
        return ability;
    }
}
