using Engine.Content;
using Engine.Rendering;
using Engine.Ui;
using Talvik.Common.UI;
using Talvik.Entities;
using Talvik.Stats;

namespace Talvik.Screens.CombatHud;

// Whose sign it is has to be plain, also where fighters stand one behind the other.
public sealed partial class StopSign
{
    /// <summary>Units from its corners that the tip stays away.</summary>
    private const float Corner = 14;

    /// <summary>Units between a sign and a body across which its tip is enough.</summary>
    private const float Near = 40;

    /// <summary>
    /// Where its line ends: so much of the body's width beside its middle. From the side it comes no further than the edge, or it would cross the
    /// face.
    /// </summary>
    private const float Girth = 0.25f, Outline = 0.3f;

    /// <summary>
    /// How high that is, as shares of the way from the feet to the eyes, wherever somebody who reels or leans has them: at the shoulder, or if
    /// others stand before that, over the eyes or at the knee.
    /// </summary>
    private static readonly float[] Heights = [0.85f, 1.2f, 0.4f];

    /// <summary>
    /// A line from the sign to the edge of that body, seen while they stand apart. One beside a hero always has it, for another hero may be as near,
    /// and so has one without words over a hero: it looks like a part of whoever stands behind. Who leads the fight needs none: it would be a stick
    /// across the largest of all. It looks like the sign, so that it is found among others.
    /// </summary>
    [Authored(Required = true)] private UiRect _tie = null!;

    /// <summary>Points from its edge at whom it belongs to, as long as there is no line.</summary>
    [Authored(Required = true)] private UiRect _tip = null!;

    private Image _line = null!;

    /// <summary>Units from the edge to the middle of the tip.</summary>
    private float _tipDepth;

    /// <summary>It crosses out no other sign.</summary>
    private void LayTieBelowAll()
    {
        _tie.Object.SetParent(Object.Parent, keepWorld: false);
        _tie.Object.Order = 0;
    }

    private void TieTo(BaseStats who, Vector2 place)
    {
        float scale = GameScreen.Scale;
        var view = _cameraService.MainCamera!.View;
        var middle = place + new Vector2(0, (Rise + Size.Y / 2) * scale);
        var head = view.ToScreen(who.HealthBarPosition.Position).AsVector2();
        bool isAside = MathF.Abs(middle.X - head.X) > Size.X / 2 * scale;
        var way = FindEnd(view, who, middle, isAside ? Outline : Girth) - middle;
        bool isHigh = middle.Y - head.Y > (Rise + Size.Y) * scale; // somebody else may stand in between
        _tie.Object.Active = EnemyConfig.Of(who) is not { LeadsFight: true }
            && ((who.IsPlayer() && (isAside || !_word.Object.Active)) || isHigh || (isAside && !IsNear(who, middle))
                || _side.IsCovered(view, who, head));
        _tip.Object.Active = !_tie.Object.Active;
        if (_tip.Object.Active)
        {
            PointAt((view.ToScreen(_side.FindEyes(who)).AsVector2() - middle) / scale);
            return;
        }
        _tie.ScreenPosition = middle;
        _tie.SizeDelta = _tie.SizeDelta with { X = way.Length() / scale };
        _tie.LocalRotation = Quaternion.CreateFromAxisAngle(Vector3.UnitZ, MathF.Atan2(way.Y, way.X));
    }

    /// <summary>Whether there is next to nothing between its side and that body. From above its tip would point at the floor.</summary>
    private bool IsNear(BaseStats who, Vector2 middle)
    {
        if (_side.Figure is not { Runs: true } figure) return false;
        var body = UIUtils.GetScreenRect(figure);
        return MathF.Max(body.Left - middle.X, middle.X - body.Right) < (Size.X / 2 + Near) * GameScreen.Scale
            && body.Top > middle.Y - Size.Y / 2 * GameScreen.Scale;
    }

    /// <summary>
    /// The tip stands out of its lower edge, or of a side if the face is further beside it than below: else it would point at the floor.
    /// </summary>
    /// <param name="eyes">From the middle of the sign, in units.</param>
    private void PointAt(Vector2 eyes)
    {
        var half = Size / 2;
        float reach = MathF.Max(0, half.X - Corner);
        float aside = MathF.Abs(eyes.X) - half.X;
        var tip = aside > MathF.Max(0, -half.Y - eyes.Y) ? new Vector2(MathF.Sign(eyes.X) * (half.X - _tipDepth), 0)
            : new Vector2(Math.Clamp(eyes.X, -reach, reach), _tipDepth - half.Y);
        _tip.AnchoredPosition = tip with { Y = tip.Y + Rise + half.Y };
    }

    /// <summary>Where its line meets that body, and nobody else's.</summary>
    private Vector2 FindEnd(CameraView view, BaseStats who, Vector2 from, float girth)
    {
        var eyes = _side.FindEyes(who);
        Vector2? first = null;
        foreach (float height in Heights)
        {
            var place = Vector3.Lerp(who.Transform.Position, eyes, height);
            var (body, half) = (view.ToScreen(place), ScreenAnchor.HalfWidthOf(who, place, view, girth));
            var end = new Vector2(Math.Clamp(from.X, body.X - half, body.X + half), body.Y);
            if (!_side.IsCovered(view, who, end)) return end;
            first ??= end;
        }
        return first!.Value;
    }
}
