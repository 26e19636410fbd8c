namespace Engine.Rendering;

/// <summary>A stage as one camera sees it.</summary>
public sealed record StageView(Stage Stage, CameraView Camera);
