namespace Engine.Ui;

/// <summary>What lies below its object is only seen, and only hit, inside its rectangle.</summary>
public sealed class Mask : UiBehaviour;
