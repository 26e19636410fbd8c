using Engine.Content;
using Engine.Objects;
using Engine.Rendering;
using Engine.Ui;
using Talvik.Common.UI;

namespace Talvik.Screens.CombatHud;

/// <summary>All signs and words that stand over fighters, in the order in which the player has to read them. Each makes way for those before it.</summary>
public sealed class ReadingOrder : Behaviour
{
    [Authored(Required = true)] private UiRect[] _signs = [];

    private readonly List<Area> _taken = [];

    /// <returns>
    /// What this word has to leave free, in pixels: whatever is seen of those before it, or of all if it isn't one of them. The list is used again by the
    /// next call.
    /// </returns>
    public List<Area> FindTaken(Label word)
    {
        _taken.Clear();
        foreach (var sign in _signs)
        {
            if (sign == word.Rect) break;
            if (sign.Object.ActiveInScene) _taken.Add(sign.Object.Get<Label>() is { } other ? UIUtils.GetScreenRect(other) : UIUtils.GetScreenRect(sign));
        }
        return _taken;
    }
}
