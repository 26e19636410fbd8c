using System.Diagnostics.CodeAnalysis;
using Engine.Loop;
using Engine.Objects;

namespace Talvik.Common.Objects;

public static class EngineObjectUtils
{
    /// <summary>Absent, or destroyed.</summary>
    public static bool IsNull([NotNullWhen(false)] object? target) => target switch
    {
        null => true,
        SceneObject thing => thing.IsDestroyed,
        Behaviour behaviour => behaviour.IsDestroyed,
        Transform transform => transform.Object.IsDestroyed,
        _ => false,
    };

    public static bool Exists([NotNullWhen(true)] this object? target) => !IsNull(target);

    /// <summary>Destroys the object: at the end of the frame in a running game, at once in a tool.</summary>
    public static void SmartDestroy(SceneObject target)
    {
        if (GameLoop.IsRunning) target.Destroy();
        else target.DestroyNow();
    }
}
