using R3;
using Engine.Content;
using Engine.Injection;
using Engine.Objects;
using Engine.Streams;
using Engine.Sound;
using Engine.Loop;

namespace Talvik.Animatics;

/// <summary>All animatics, by their ids.</summary>
public sealed class AnimaticConfigDatabase : Database<string, AnimaticConfig>
{
    public override string GetKey(AnimaticConfig value) => value.Id;
}
