/*
 * Shows one burner as locked, empty, brewing or ready to claim, and handles the click on it.
 * OnModelChanged sets what depends on the model alone, then calls OnFrame, which compares the
 * finishing time with TimeService and chooses between brewing and ready. Clicks go through Use,
 * which asks for confirmation, gives feedback on the price and then calls the model's handler.
 */
using Engine.Content;
using Engine.Injection;
using Engine.Objects;
using Engine.Ui;
using Talvik.Audio;
using Talvik.Potions;
using Talvik.Screens.Widgets;
using Talvik.Time;
using Talvik.UI;

namespace Talvik.Screens.Economy;

/// <summary>A burner. It goes from brewing to ready by the clock, without a new model.</summary>
public sealed class PotionCraftingSlotViewModel : AbstractViewModel<PotionCraftingSlotModel>
{
    [Authored(Required = true)] private SceneObject _lockedLayout = null!;
    [Authored(Required = true)] private ItemCostViewModel _unlockCost = null!;
    [Authored(Required = true)] private SecondThought _secondThought = null!;
    [Authored(Required = true)] private SceneObject _emptyLayout = null!;
    [Authored(Required = true)] private SceneObject _brewingLayout = null!;
    [Authored(Required = true)] private TimerLabel _brewingTime = null!;
    [Authored(Required = true)] private Image _brewingProgress = null!;
    [Authored(Required = true)] private SceneObject _skipLayout = null!;
    [Authored(Required = true)] private ItemCostViewModel _skipCost = null!;
    [Authored(Required = true)] private SceneObject _claimLayout = null!;

    /// <summary>All images that show the potion in the slot.</summary>
    [Authored] private Image[] _potionIcons = [];

    /// <summary>All labels that name it.</summary>
    [Authored] private Label[] _potionNames = [];
    [Authored(Required = true)] private Button _button = null!;

    /// <summary>Answers a click on a price that the player cannot pay.</summary>
    [Authored(Required = true)] private Refusal _refusal = null!;

    /// <summary>Played when the player has paid for the slot or for a skip.</summary>
    [Authored] private AudioDefinition? _paidSound;

    [Inject] private readonly TimeService _timeService = null!;
    [Inject] private readonly AudioService _audioService = null!;

    public Button Button => _button;

    protected override void OnStarted() => OnClick(_button, slot => () => Use(slot));

    protected override void OnModelChanged()
    {
        if (Model is not { } slot) return;

        _lockedLayout.Active = slot.Locked;
        // A confirmation begun under the former model must not count for the new one, whose state
        // or price may differ.
        _secondThought.Forget();
        _unlockCost.Model = slot.UnlockCost;
        _emptyLayout.Active = !slot.Locked && slot.BrewingFinished == null;
        _skipLayout.Active = slot.SkipCost != null;
        _skipCost.Model = slot.SkipCost;
        foreach (var icon in _potionIcons) icon.Sprite = slot.BrewingIcon;
        foreach (var name in _potionNames) name.Text = slot.BrewingName;
        if (slot.BrewingFinished is { } deadline) _brewingTime.SetTimer(deadline);
        // Sets the layouts that depend on time together with the rest, rather than leaving old
        // ones until the next frame.
        OnFrame();
    }

    protected override void OnFrame()
    {
        if (Model is not { } slot) return;

        var now = _timeService.Now;
        // A comparison with a null finishing time is false, so an empty slot gets neither this
        // layout nor the claim layout. At the exact finishing time the slot is already ready.
        _brewingLayout.Active = !slot.Locked && slot.BrewingFinished > now;
        _claimLayout.Active = !slot.Locked && slot.BrewingFinished <= now;
        // A brew from 10:00 to 10:10 stands at 0.4 at 10:04, and the clamp holds it at 1 after the
        // end. An end that is not later than the start gives 0, which avoids dividing by zero.
        if (slot is { BrewingStarted: { } start, BrewingFinished: { } end })
            _brewingProgress.FillAmount = end > start ? (float)Math.Clamp((now - start) / (end - start), 0, 1) : 0;
    }

    private void Use(PotionCraftingSlotModel slot)
    {
        // Only an unlock that the player can afford needs confirming; one that is too dear goes
        // straight to the refusal below.
        if (slot.Locked && slot.UnlockCost.Owned >= slot.UnlockCost.Required && !_secondThought.Confirm()) return;

        // A locked slot is priced by its unlock cost, another by its skip cost. When that is null,
        // the click makes neither sound nor refusal.
        if ((slot.Locked ? slot.UnlockCost : slot.SkipCost) is { } price)
        {
            if (price.Owned < price.Required) _refusal.Refuse();
            else _audioService.PlaySFX(_paidSound);
        }

        slot.OnClicked?.Invoke();
    }
}

public sealed class PotionCraftingSlotPoolViewModel : ViewModelPool<PotionCraftingSlotModel>;
