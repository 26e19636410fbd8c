using Engine.Loop;
using Talvik.Entities;

namespace Talvik.Abilities;

/// <summary>A walk that an ability makes its caster take, whatever else leads them.</summary>
internal static class Stroll
{
    private const float Close = 0.3f;

    /// <summary>Ends at the place, or after so many seconds. The body keeps looking where it looked.</summary>
    public static async Task To(Vector3 place, CharacterMovement movement, float longest, Func<bool> isCancelled)
    {
        for (float time = 0; time < longest && Vector3.Distance(movement.Transform.Position, place) > Close; time += GameTime.Delta)
        {
            movement.NavigateTo(place, rotateToFaceDirection: false);
            await Wait.NextFrame();
            if (isCancelled()) return;
        }
        movement.CancelNavigation();
    }
}
