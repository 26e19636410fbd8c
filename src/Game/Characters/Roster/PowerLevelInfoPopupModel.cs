using Talvik.UI;

namespace Talvik.Roster;

/// <summary>Explains what power is.</summary>
public sealed class PowerLevelInfoPopupModel : PopupModel;
