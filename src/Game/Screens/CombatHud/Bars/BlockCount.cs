using Engine.Content;
using Engine.Injection;
using Engine.Objects;
using Engine.Ui;
using R3;
using Talvik.Common.Text;
using Talvik.Fight;
using Talvik.Stats;

namespace Talvik.Screens.CombatHud;

/// <summary>Tells how many plain hits will bounce off somebody. With none it is hidden.</summary>
public sealed class BlockCount : Behaviour
{
    [Authored(Required = true)] private Label _text = null!;

    /// <summary>Seen for a moment when they are knocked off all at once.</summary>
    [Authored] private SceneObject? _broken;

    [Inject] private readonly CombatService _combatService = null!;

    private readonly CompositeDisposable _counting = [];

    public void Setup(BaseStats stats)
    {
        _counting.Clear();
        _broken?.Active = false;
        _counting.Add(stats.ObserveAttackBlocks.Subscribe(blocks =>
        {
            Object.Active = blocks > 0;
            _text.Text = NumberTexts.Of(blocks);
        }));
        if (_broken != null) _counting.Add(_combatService.OnBlocksBroken.Where(who => who == stats).Subscribe(_ => ShowBroken(_broken)));
    }

    protected override void OnDestroyed() => _counting.Dispose();

    private static void ShowBroken(SceneObject broken)
    {
        broken.Active = false; // its motion begins anew
        broken.Active = true;
    }
}
