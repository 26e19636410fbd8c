using Engine.Objects;
using Talvik.Entities;

namespace Talvik.Controllers;

/// <summary>A hero who stands and waits.</summary>
public sealed class IdleCharacterController : Behaviour
{
    protected override void OnEnabled() => Object.Get<CharacterMovement>()!.CancelNavigation();
}
