using Engine.Content;
using Engine.Objects;
using Engine.Ui;
using R3;
using Talvik.Common.Text;
using Talvik.Stats;

namespace Talvik.Screens.CombatHud;

/// <summary>Tells how many plain hits will bounce off a foe. With none it is hidden.</summary>
public sealed class BlockCount : Behaviour
{
    [Authored(Required = true)] private Label _text = null!;

    private readonly SerialDisposable _counting = new();

    public void Setup(BaseStats stats) => _counting.Disposable = stats.ObserveAttackBlocks.Subscribe(blocks =>
    {
        Object.Active = blocks > 0;
        _text.Text = NumberTexts.Of(blocks);
    });

    protected override void OnDestroyed() => _counting.Dispose();
}
