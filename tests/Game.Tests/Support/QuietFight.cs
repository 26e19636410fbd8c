using Engine.Objects;
using Talvik.Abilities;
using Talvik.Entities;
using Talvik.Parties;
using Talvik.Roster;
using Talvik.Stats;
using Talvik.StatusEffects;

namespace Game.Tests;

/// <summary>A party alone on a floor, under the interface of a fight.</summary>
internal sealed class QuietFight : IDisposable
{
    public const string OdellsPanel = "heroes/hero-panel";

    public Play Play { get; } = Play.Scene("tests/controls");
    public Party Party => Play.Party();
    public Character Odell => Party.Members[0];
    public Character Bruna => Party.Members[1];
    public SceneObject BrunasPanel => Play.Ui.Find("heroes").Children[1];

    /// <summary>Until all cards can be pressed.</summary>
    public void GetReady() => Play.For(10);

    /// <summary>The hero has this card in place of their own, and the role of whose card it is.</summary>
    public void Deal(Character hero, string card)
    {
        hero.Config.Role = Play.Asset<CharacterConfig>($"characters/{card.Split('/')[1]}").Role;
        hero.AbilitySet.SetActionList([hero.Config.Attacks[0], Play.Asset<Ability>(card)]);
    }

    /// <summary>Somebody weak to fight, beside Bruna.</summary>
    /// <param name="ahead">In metres from her.</param>
    public BaseStats Foe(string name, float ahead = 2, float aside = 0) =>
        Play.Foe(name, Bruna.Transform.Position + new Vector3(aside, 0, ahead), power: 10);

    /// <summary>This foe stands open, as if its great blow had been stopped.</summary>
    public void Open(BaseStats foe, float seconds = 5) => foe.StatusEffects!.AddStatusEffect(
        new StatusEffectConfig(Play.Asset<StatusEffect>("statuses/off-guard"), -30, isMultiplier: false, seconds),
        GreatBlows.Of(foe).Concat(Play.Foes().SelectMany(GreatBlows.Of)).First().ChargeModule); // some have none of their own

    /// <summary>This great boss begins its last act now.</summary>
    public void BeginStorm(BaseStats boss) => boss.ComponentCache.GetCachedComponent<AbilitySet>()!.Abilities
        .First(static ability => ability.OnCastModules.Exists(static module => module is AbilityStormModule)).StartChannelling(Bruna.Stats);

    /// <summary>What the player can read there. None if it is not shown.</summary>
    public string? Read(string path) => Play.Ui.TryFind(path) is { } shown ? Play.Ui.Read(shown) : null;

    /// <summary>What a card wears while a foe asks for something that it does now.</summary>
    public static string MarkOf(SceneObject card) => FindMark(card)?.Name ?? "";

    public void Dispose() => Play.Dispose();

    private static SceneObject? FindMark(SceneObject card) => card.Children.SingleOrDefault(static part =>
        part is { ActiveInScene: true, Name: "hand" or "known" or "hammer" or "heart" or "fist" });
}
