namespace Engine.Rendering;

/// <summary>Neighbouring corners of a <see cref="DrawList"/> with one texture, or a stage that stands between them.</summary>
/// <param name="Visible">The part of the view that nothing cuts away.</param>
public record struct DrawBatch(Texture? Texture, int FirstCorner, int CornerCount, StageView? View = null, Area Visible = default);
