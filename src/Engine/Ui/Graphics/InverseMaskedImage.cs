namespace Engine.Ui;

/// <summary>An image below a <see cref="Mask"/> that is seen outside the mask's rectangle instead of inside: a veil with a hole.</summary>
public sealed class InverseMaskedImage : Image;
