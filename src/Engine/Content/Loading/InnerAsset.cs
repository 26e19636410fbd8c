using Engine.Content.Source;

namespace Engine.Content.Loading;

/// <summary>An asset that is written inside another.</summary>
internal sealed class InnerAsset(Asset asset)
{
    public Asset Asset => asset;

    /// <summary>Its owner was read and holds it.</summary>
    public bool IsWritten { get; set; }

    /// <summary>Where somebody names it.</summary>
    public SourceValue? Referrer { get; set; }
}
