using System.Collections;
using Engine.Content;
using Engine.Objects;
using Engine.Ui;
using Engine.Values;
using Talvik.Common.Data;
using Talvik.Common.Tween;

namespace Talvik.Screens.CombatHud;

/// <summary>One emote: its picture, how it floats up, and how the character hops meanwhile.</summary>
public sealed class EmoteEntry : Asset
{
    /// <summary>The name by which the emote is triggered.</summary>
    [Authored(Required = true)] private string _name = "";
    [Authored] private Sprite? _sprite;

    /// <summary>The share of the float after which the picture fades; at 1 it never does.</summary>
    [Authored] private float _fadeStart = 0.5f;

    /// <summary>How far the picture rises, in metres.</summary>
    [Authored] private float _floatHeight = 1;
    [Authored] private Curve _floatCurve = Curve.Line;
    [Authored] private TweenParameters _floatTweenParameters = new(TweenCurve.Linear, EaseEnd.Out, duration: 3, delay: 0);

    /// <summary>Height of the character's hop, in metres.</summary>
    [Authored] private float _jumpHeight = 0.25f;

    /// <summary>Seconds after the hop before the character is put back.</summary>
    [Authored] private float _jumpWaitAfter;

    /// <summary>The hop's height over its progress. Left out, the character does not hop.</summary>
    [Authored] private Curve? _jumpCurve;
    [Authored] private TweenParameters _jumpTweenParameters = new(TweenCurve.Linear, EaseEnd.Out, duration: 0, delay: 0);

    public string Name => _name;
    public Sprite? Sprite => _sprite;

    /// <summary>Seconds for which the character is busy with it.</summary>
    public float Duration => _jumpTweenParameters.Delay + _jumpTweenParameters.Duration + _jumpWaitAfter;

    public void AnimateEmote(Emote emote, Transform? moveTransform, Image spriteRenderer)
    {
        emote.Animate(AnimateEmoteIcon(emote, spriteRenderer));
        if (moveTransform != null) emote.Animate(DoJump(moveTransform));
    }

    private IEnumerator AnimateEmoteIcon(Emote emote, Image picture)
    {
        var start = emote.Transform.Position;
        yield return TweenUtils.Tween(_floatTweenParameters, 0, 1, way =>
        {
            emote.Transform.Position = start + Vector3.UnitY * _floatHeight * _floatCurve.At(way);
            if (_fadeStart < 1 && way > _fadeStart) picture.Colour = picture.Colour with { A = 1 - (way - _fadeStart) / (1 - _fadeStart) };
        });
        emote.Object.Destroy();
    }

    private IEnumerator DoJump(Transform body)
    {
        var rest = body.LocalPosition;
        yield return TweenUtils.Tween(_jumpTweenParameters, 0, 1,
            way => body.LocalPosition = rest + Vector3.UnitY * _jumpHeight * (_jumpCurve?.At(way) ?? 0));
        if (_jumpWaitAfter > 0) yield return new Pause(_jumpWaitAfter, scaled: true);
        body.LocalPosition = rest;
    }
}

/// <summary>All emotes, found by their names.</summary>
public sealed class EmoteDatabase : Database<string, EmoteEntry>
{
    public override string GetKey(EmoteEntry value) => value.Name;
}
