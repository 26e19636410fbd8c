namespace Talvik.Hub;

/// <summary>Is there while the courtyard is the active screen.</summary>
public sealed class HubScreenModel;
