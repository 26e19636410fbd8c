/*
 * Holds the rows by which the gauge's look follows its ButtonState. SetButtonState hands the state
 * to the object rows and then to the image rows, and each row looks up its own setting for it.
 * Object rows keep nothing between calls, while image rows remember what the image showed before
 * their first change, to give it back.
 */
using Engine.Content;
using Engine.Objects;
using Engine.Ui;
using Engine.Values;
using Talvik.Common.Data;

namespace Talvik.Screens.CombatHud;

// What changes with the state of the gauge.
public sealed partial class SummonChargeBar
{
    /// <summary>An object that is seen only in some states.</summary>
    public sealed class ObjectStateChange
    {
        [Authored] private SceneObject? _object;
        [Authored] private bool _empty;
        [Authored] private bool _someCharge;
        [Authored] private bool _fullyCharged;
        [Authored] private bool _discharging;

        public void Apply(ButtonState state)
        {
            if (_object != null) _object.Active = state switch
            {
                ButtonState.Empty => _empty,
                ButtonState.SomeCharge => _someCharge,
                ButtonState.FullyCharged => _fullyCharged,
                _ => _discharging,
            };
        }
    }

    /// <summary>An image that takes another picture or colour in some states, and its own back in the others.</summary>
    public sealed class SpriteStateChange
    {
        [Authored] private Image? _targetImage;
        [Authored] private Sprite? _emptySprite;
        [Authored] private Sprite? _someChargeSprite;
        [Authored] private Sprite? _fullyChargedSprite;
        [Authored] private Sprite? _dischargingSprite;
        [Authored] private SerializedOptional<Colour> _emptyColor;
        [Authored] private SerializedOptional<Colour> _someChargeColor;
        [Authored] private SerializedOptional<Colour> _fullyChargedColor;
        [Authored] private SerializedOptional<Colour> _dischargingColor;

        private Sprite? _originalSprite;
        private Colour? _originalColour;

        /// <summary>
        /// With only a full sprite set, Empty leaves the picture alone, FullyCharged saves picture
        /// A and shows the full one, and SomeCharge puts A back. Sprite and colour are handled
        /// apart, so a state may change one and restore the other.
        /// </summary>
        public void Apply(ButtonState state)
        {
            if (_targetImage == null) return;
            (Sprite? sprite, Colour? colour) = state switch
            {
                ButtonState.Empty => (_emptySprite, _emptyColor),
                ButtonState.SomeCharge => (_someChargeSprite, _someChargeColor),
                ButtonState.FullyCharged => (_fullyChargedSprite, _fullyChargedColor),
                _ => (_dischargingSprite, _dischargingColor),
            };
            // Saved before the overwrite below, and only once: going from one overriding state to
            // another would otherwise keep the first override as the original.
            if (sprite != null) _originalSprite ??= _targetImage.Sprite;
            if (colour != null) _originalColour ??= _targetImage.Colour;
            if ((sprite ?? _originalSprite) is { } shown) _targetImage.Sprite = shown;
            if ((colour ?? _originalColour) is { } tint) _targetImage.Colour = tint;
        }
    }
}
