using Talvik.Common.Data;

namespace Talvik.Animatics;

/// <summary>All animatics, by their ids.</summary>
public sealed class AnimaticConfigDatabase : Database<string, AnimaticConfig>
{
    public override string GetKey(AnimaticConfig value) => value.Id;
}
