using Engine.Ui;
using Talvik.Abilities;
using Talvik.Fight;
using Talvik.Navigation;
using Talvik.Roster;
using Talvik.Screens.CombatHud;
using static Playthrough.Hands;

namespace Playthrough;

/// <summary>
/// Plays a run with care, by the bars, signs and cards on the screen: keeps the tanks' cards for red rings, heals in time, keeps mana for
/// both, and takes fair side doors.
/// </summary>
internal sealed class Fighter(Sitting game, Hands hands, Random random)
{
    private const string Cards = "hud/heroes/button";

    /// <summary>Shares of full health.</summary>
    private const float Hurt = 0.85f, Worn = 0.6f, InDanger = 0.3f;

    /// <summary>Seconds before a red ring from which on a tank's card is kept for it. Players soon feel how often they come.</summary>
    private const float Rhythm = 6;

    /// <summary>The share of the mana bar below which only healers cast while somebody is hurt.</summary>
    private const float KeptForHealing = 0.45f;

    /// <summary>The most power of a side path, as a multiple of the squad's, and how often such a path is taken.</summary>
    private const float FairPower = 1.15f, TakesSideDoors = 0.75f;

    /// <summary>The ids of those whom the album calls healers.</summary>
    private readonly HashSet<string> _healers = [.. Heroes(game, CharacterRole.Healer)], _tanks = [.. Heroes(game, CharacterRole.Tank)];

    public bool LikesSideDoor(NavigationButtonModel path) =>
        path.PowerLevel < path.CurrentPowerLevel * FairPower
        && !hands.All(Cards).Exists(static card => Health(card) < InDanger) && random.NextDouble() < TakesSideDoors;

    /// <summary>Presses one button at most.</summary>
    public void Act()
    {
        var cards = hands.All(Cards).FindAll(static card => Health(card) > 0);
        if (cards.Count == 0) return;
        float lowest = cards.Min(Health), mean = cards.Average(Health);
        bool keepsMana = lowest < Hurt && cards.Exists(IsHealer)
            && game.Ui.TryFind("hud/mana/fill")?.Get<Image>()?.FillAmount < KeptForHealing;
        var combat = game.Service<CombatService>();
        bool mustWait = GreatBlows.FindWoundUp(combat).Any(static blow => GreatBlows.AnswerTo(blow) == BlowAnswer.Wait);
        var ready = cards.FindAll(card => IsReady(card) && !(mustWait && IsTrap(card)));
        bool ringComes = combat.ActiveEnemies.SelectMany(GreatBlows.Of).Any(static blow => blow.RemainingChargeValue < Rhythm);
        var tanks = ready.FindAll(IsTank);
        var others = ready.FindAll(card => !IsHealer(card) && !(ringComes && IsTank(card)));
        _ = (GreatBlows.FindWoundUp(combat).Any() && hands.Click(tanks.FirstOrDefault()))
            || hands.Click(tanks.Find(static card => Health(card) < InDanger))
            || hands.Click(ready.Find(card => IsHealer(card) && (Shows(card, "super") ? mean < Worn || lowest < InDanger : lowest < Hurt)))
            || ((lowest < InDanger || mean < 0.5f) && hands.Click(hands.All("hud/potion-button").Find(IsReady)))
            || hands.Click(others.Find(static card => Shows(card, "super")))
            || hands.Click(hands.All("hud/summon").Find(IsReady))
            || (!keepsMana && others.Count > 0 && hands.Click(others[random.Next(others.Count)]));
    }

    private static IEnumerable<string> Heroes(Sitting game, CharacterRole role) =>
        game.Assets.All<CharacterConfig>().Where(hero => hero.Role == role).Select(static hero => hero.Id);

    private static bool IsReady(Control control) => Shows(control, "super") || (Shows(control, "ready") && !Shows(control, "no-mana"));

    private static bool IsTrap(Control card) => card.Object.GetAbove<CombatCharacterPanelViewModel>()?.Advice.Says == CardSays.Wait;

    private static float Health(Control card) => Shown<CombatCharacterPanelModel>(card) is { } hero ? hero.Health / hero.MaxHealth : 0;

    private bool IsTank(Control card) => _tanks.Contains(Shown<CombatCharacterPanelModel>(card)!.CharacterId);

    private bool IsHealer(Control card) => _healers.Contains(Shown<CombatCharacterPanelModel>(card)!.CharacterId);
}
