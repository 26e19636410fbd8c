namespace Talvik.UI;

/// <summary>Explains what power is.</summary>
public sealed class PowerLevelInfoPopupModel : PopupModel;
