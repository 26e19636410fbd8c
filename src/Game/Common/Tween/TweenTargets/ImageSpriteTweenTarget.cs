/*
 * Swaps a picture's sprite as a tween advances from 0 to 1. `GetInterpolator` remembers the
 * present sprite and sorts the list, then each step asks `At` which sprite is due.
 */
using Engine.Content;
using Engine.Ui;
using Talvik.Common.Maths;
using Talvik.Common.Objects;

namespace Talvik.Common.Tween;

/// <summary>Shows one picture after another.</summary>
public sealed class ImageSpriteTweenTarget : ITweenTarget
{
    [Authored] private Image? _image;
    [Authored] private List<SpriteData> _sprites = [];

    public IInterpolator? GetInterpolator()
    {
        if (EngineObjectUtils.IsNull(_image)) return null;
        var image = _image;
        var now = image.Sprite;
        // `At` stops at the first later entry, so it needs ascending times.
        _sprites.Sort(static (a, b) => a.Time.CompareTo(b.Time));
        return Interpolator.Create(() => image.Sprite = now, 0f, 1f, image.Exists, part => image.Sprite = At(part, now), MathUtils.Lerp);
    }

    private Sprite? At(float part, Sprite? before)
    {
        var shown = before;
        foreach (var data in _sprites)
        {
            // With times 0.2 and 0.6, a part of 0.1 keeps the former sprite, and 0.2 up to just
            // below 0.6 shows the first.
            if (data.Time > part) break;
            shown = data.Sprite;
        }
        return shown;
    }

    public struct SpriteData
    {
        [Authored] private Sprite? _sprite;

        /// <summary>The tween's progress, from 0 to 1, at which this sprite appears.</summary>
        [Authored] private float _time;

        public readonly Sprite? Sprite => _sprite;
        public readonly float Time => _time;
    }
}
