using Engine.Content;
using Engine.Objects;
using Engine.Rendering;
using Engine.Ui;
using Talvik.Common.UI;

namespace Talvik.Screens.CombatHud;

/// <summary>
/// All signs and words that stand over fighters, in the order in which the player has to read them, and then all numbers, the oldest first. Each makes
/// way for those before it.
/// </summary>
public sealed class ReadingOrder : Behaviour
{
    [Authored(Required = true)] private UiRect[] _signs = [];

    private readonly List<Area> _taken = [];
    private readonly List<Label> _numbers = [];

    public void Add(Label number) => _numbers.Add(number);

    public void Remove(Label number) => _numbers.Remove(number);

    /// <returns>What this word or number has to leave free, in pixels: whatever is seen of those before it. The list is used again by the next call.</returns>
    public List<Area> FindTaken(Label word)
    {
        _taken.Clear();
        foreach (var sign in _signs)
        {
            if (sign == word.Rect) return _taken;
            if (sign.Object.ActiveInScene) _taken.Add(sign.Object.Get<Label>() is { } other ? UIUtils.GetScreenRect(other) : UIUtils.GetScreenRect(sign));
        }
        foreach (var number in _numbers)
        {
            if (number == word) break;
            _taken.Add(UIUtils.GetScreenRect(number));
        }
        return _taken;
    }
}
