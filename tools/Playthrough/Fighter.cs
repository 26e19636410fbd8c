using Engine.Ui;
using Talvik.Fight;
using Talvik.Navigation;
using Talvik.Roster;
using Talvik.Screens.CombatHud;
using static Playthrough.Hands;

namespace Playthrough;

/// <summary>
/// Plays a run with care, by the bars, signs and cards on the screen: does what cards say, heals in time, keeps mana for that, and takes fair side
/// doors.
/// </summary>
internal sealed class Fighter(Sitting game, Hands hands, Random random)
{
    private const string Cards = "hud/heroes/button";

    /// <summary>Shares of full health.</summary>
    private const float Worn = 0.6f, InDanger = 0.3f;

    /// <summary>The share of the mana bar below which only healers cast while somebody is hurt.</summary>
    private const float KeptForHealing = 0.45f;

    /// <summary>The most power of a side path, as a multiple of the squad's, and how often such a path is taken.</summary>
    private const float FairPower = 1.15f, TakesSideDoors = 0.75f;

    /// <summary>What a card says that wants to be pressed, the most urgent first.</summary>
    private static readonly CardSays[] Calls = [CardSays.Called, CardSays.Answers, CardSays.Frees, CardSays.Helps, CardSays.Strikes];

    /// <summary>The ids of those whom the album calls healers.</summary>
    private readonly HashSet<string> _healers =
        [.. game.Assets.All<CharacterConfig>().Where(static hero => hero.Role == CharacterRole.Healer).Select(static hero => hero.Id)];

    public bool LikesSideDoor(NavigationButtonModel path) =>
        path.PowerLevel < path.CurrentPowerLevel * FairPower
        && !hands.All(Cards).Exists(static card => Health(card) < InDanger) && random.NextDouble() < TakesSideDoors;

    /// <summary>Presses one button at most.</summary>
    public void Act()
    {
        var cards = hands.All(Cards).FindAll(static card => Health(card) > 0);
        if (cards.Count == 0) return;
        float lowest = cards.Min(Health), mean = cards.Average(Health);
        bool keepsMana = lowest < Worn && cards.Exists(IsHealer)
            && game.Ui.TryFind("hud/mana/fill")?.Get<Image>()?.FillAmount < KeptForHealing;
        var ready = cards.FindAll(IsReady);
        var others = ready.FindAll(card => !IsHealer(card) && WordOf(card) == CardSays.Nothing);
        _ = hands.Click(ready.Where(card => Array.IndexOf(Calls, WordOf(card)) >= 0).MinBy(static card => Array.IndexOf(Calls, WordOf(card))))
            || hands.Click(ready.Find(card => IsHealer(card) && (Shows(card, "super") ? mean < Worn || lowest < InDanger : lowest < Worn)))
            || ((lowest < InDanger || mean < 0.5f) && hands.Click(hands.All("hud/potion-button").Find(IsReady)))
            || hands.Click(others.Find(static card => Shows(card, "super")))
            || hands.Click(hands.All("hud/summon").Find(IsReady))
            || (!keepsMana && others.Count > 0 && hands.Click(others[random.Next(others.Count)]));
    }

    private static bool IsReady(Control control) => Shows(control, "super") || (Shows(control, "ready") && !Shows(control, "no-mana"));

    private static CardSays WordOf(Control card) => card.Object.GetAbove<CombatCharacterPanelViewModel>()?.Advice.Says ?? CardSays.Nothing;

    private static float Health(Control card) => Shown<CombatCharacterPanelModel>(card) is { } hero ? hero.Health / hero.MaxHealth : 0;

    private bool IsHealer(Control card) => _healers.Contains(Shown<CombatCharacterPanelModel>(card)!.CharacterId);
}
