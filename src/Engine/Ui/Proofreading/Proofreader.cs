using System.Text.RegularExpressions;
using Engine.Painting.Surfaces;

namespace Engine.Ui;

/// <summary>
/// Finds what is wrong with the texts that the player sees now. It needs no window. What lies behind a ground, a veil or a panel is left
/// out, and so is what is fading, so a screen should have come to rest.
/// </summary>
internal sealed partial class Proofreader
{
    /// <summary>Units by which a text may be out of place before anybody sees it.</summary>
    private const float Slack = 2;

    /// <summary>The least size of type in units, after scaling.</summary>
    private const float LeastSize = 15.5f;

    private readonly List<SeenText> _texts = [];

    public static List<TextFault> Check(IEnumerable<Canvas> canvases)
    {
        var reader = new Proofreader();
        foreach (var canvas in canvases) reader.Visit(canvas.Rect, new Above(canvas, 1, null, [canvas.Rect]));
        return [.. reader._texts.SelectMany(reader.FindFaults).Distinct()];
    }

    /// <summary>
    /// Words joined by a capital, a slash or an underscore, a lone hyphened name, markup, and numbers that nobody rounded.
    /// </summary>
    [GeneratedRegex(@"[a-z]{2}[A-Z][a-z]|[A-Za-z]_[A-Za-z]|[a-z]{2}[/.][a-zA-Z]{3}|^[a-z]+(-[a-z0-9]+)+$"
        + @"|[{}]|</?[a-z]+[=>]|\bNaN\b|∞|\d\.\d{4}|\dE[+-]\d")]
    private static partial Regex Id { get; }

    private void Visit(UiRect rect, Above above)
    {
        if (rect.Parts.Group is { Runs: true } group) above = above with { Alpha = group.Alpha * above.Alpha };
        if (above.Alpha < 0.5f || !rect.HasArea) return;
        foreach (var behaviour in rect.Object.Behaviours)
        {
            if (behaviour is Label { Runs: true, Colour.A: >= 0.5f } label) Add(label, above);
            if (behaviour is not Image { Runs: true, Colour.A: >= 0.4f, FillAmount: >= 1, Sprite: { } sprite } image) continue;
            var surface = PaintBox.Current.Look.TrySurface(sprite.Name);
            if (surface != null || sprite == Sprite.Plain) Lay(image, surface, above);
            above = above with { Ground = surface is { Shape: not SurfaceShape.Burst } ? rect : null };
        }
        if (rect.Parts.Mask is { Runs: true }) above = above with { Masks = [.. above.Masks, rect] };
        foreach (var child in rect.Object.Children)
            if (child.ActiveInScene && child.Transform is UiRect { StandsAlone: false } below) Visit(below, above);
    }

    private void Add(Label label, Above above)
    {
        string read = UiProbe.Readable(label.Text);
        if (string.IsNullOrWhiteSpace(read)) return;
        var text = new SeenText(label, read, new Patch(label.Rect, label.InkArea), above);
        // What lies wholly outside waits there: further down a list, or above the screen's edge.
        if (above.Masks.All(mask => text.Ink.DepthIn(Patch.Of(mask)) > 0)) _texts.Add(text);
    }

    /// <summary>Puts an image over the texts that were found so far.</summary>
    private void Lay(Image image, SurfaceStyle? surface, Above above)
    {
        float opacity = (surface?.Face.Top.A ?? 255) / 255f * image.Colour.A;
        if (opacity < 0.4f || surface?.Shape == SurfaceShape.Burst) return;
        var cover = Patch.Of(image.Rect);
        _texts.RemoveAll(text =>
        {
            if (text.Ink.DepthIn(cover) <= Slack || !above.Masks.All(mask => text.Ink.DepthIn(Patch.Of(mask)) > 0)) return false;
            if (text.Ink.Beyond(cover) is { X: <= Slack, Y: <= Slack }) return true;
            // Popups, tooltips and bubbles are meant to lie over other screens.
            if (text.Above.Canvas != above.Canvas || surface is { Solid: true }) return true;
            bool covers = opacity > 0.9f && text.Ink.DepthIn(Inside(cover, surface?.Corner ?? 0)) > Slack;
            if (covers && MoveTogether(text.Label, image)) text.Cover ??= image;
            return false;
        });
    }

    /// <summary>Gives way a little for round corners, which cover less than their rectangle.</summary>
    private static Patch Inside(Patch patch, float corner)
    {
        var area = patch.Area;
        float inset = 0.15f * Math.Min(corner, Math.Min(area.Width, area.Height) / 2);
        return patch with { Area = new(area.Left + inset, area.Bottom + inset, area.Right - inset, area.Top - inset) };
    }

    /// <summary>A list may pass under a title or a banner, since the player can scroll it free.</summary>
    private static bool MoveTogether(Graphic one, Graphic other) => Scrolling(one, below: null) == Scrolling(other, below: null);

    private IEnumerable<TextFault> FindFaults(SeenText text)
    {
        var (label, above) = (text.Label, text.Above);
        float size = label.Layout.Style.Size * label.Rect.WorldScale / above.Canvas.ScaleFactor;
        if (Id.Match(text.Read) is { Success: true } id) yield return text.Fault(TextFaultKind.ShowsId, $"('{id.Value}')");
        if (size < LeastSize) yield return text.Fault(TextFaultKind.TooSmall, $"(size {size:0.#})");
        if (label.Layout.BreaksWord) yield return text.Fault(TextFaultKind.BrokenWord, "");
        if (Overflow(text) is > Slack and var far) yield return text.Fault(TextFaultKind.Overflows, $"(by {far:0})");
        if (above.Masks.FirstOrDefault(mask => Cuts(mask, text)) is { } edge)
            yield return text.Fault(TextFaultKind.Cut, $"(by {edge.Object})");
        if (text.Cover is { } cover) yield return text.Fault(TextFaultKind.Covered, $"(by {cover.Object})");
        foreach (var other in _texts.TakeWhile(earlier => earlier != text))
            if (text.Ink.DepthIn(other.Ink) > Slack && MoveTogether(label, other.Label))
                yield return text.Fault(TextFaultKind.Overlaps, $"(with \"{other.Read}\" at {other.Label.Object})");
    }

    private static float Overflow(SeenText text)
    {
        var room = Patch.Of(text.Label.Rect);
        var beyond = text.Ink.Beyond(room);
        // One line may be higher than its rectangle, and a rectangle without a size only marks a point.
        float far = Math.Max(room.Area.Width > 0 ? beyond.X : 0, text.Label.Layout.LineCount > 1 ? beyond.Y : 0);
        if (text.Above.Ground is not { } rect || Scrolling(text.Label, below: rect) != null) return far;
        var ground = Patch.Of(rect);
        // A caption beside or below its picture is not written on it.
        var middle = text.Ink.In(rect).Middle;
        if (middle.X < ground.Area.Left || middle.X > ground.Area.Right || middle.Y < ground.Area.Bottom || middle.Y > ground.Area.Top)
            return far;
        // Letters with an ink line of their own can be read anywhere, and are often set across an edge.
        if (text.Label.Layout.Style.Line > 0 && room.Beyond(ground) is not { X: <= Slack, Y: <= Slack } && !text.Label.Rect.IsAuto(0))
            return far;
        beyond = text.Ink.Beyond(ground);
        return Math.Max(far, Math.Max(beyond.X, beyond.Y));
    }

    private static bool Cuts(UiRect mask, SeenText text)
    {
        var beyond = text.Ink.Beyond(Patch.Of(mask));
        var scroll = Scrolling(text.Label, below: null);
        return (beyond.X > Slack && scroll is not { Horizontal: true }) || (beyond.Y > Slack && scroll is not { Vertical: true });
    }

    /// <summary>The nearest list that moves a graphic, looking no further up than a given object.</summary>
    private static ScrollView? Scrolling(Graphic graphic, UiRect? below) =>
        graphic.Object.GetAbove<ScrollView>() is { } scroll && graphic.Object.IsBelow(scroll.Content.Object)
        && (below == null || !below.Object.IsBelow(scroll.Content.Object)) ? scroll : null;

    /// <param name="Ground">The nearest picture above in the tree, if that is a surface: the outline of art is not known.</param>
    /// <param name="Masks">Begins with the canvas, which stands for the screen's edge.</param>
    private sealed record Above(Canvas Canvas, float Alpha, UiRect? Ground, UiRect[] Masks);

    private sealed class SeenText(Label label, string read, Patch ink, Above above)
    {
        public Label Label => label;
        public string Read => read;
        public Patch Ink => ink;
        public Above Above => above;
        public Image? Cover { get; set; }

        public TextFault Fault(TextFaultKind kind, string detail) => new(kind, label.Object.ToString(), read, detail);
    }
}
