using Engine.Injection;
using Engine.Objects;
using R3;
using Talvik.Tutorials;

namespace Talvik.Screens.Guidance;

/// <summary>Is there, and swallows every click, while a lesson wants the player to wait.</summary>
public sealed class FtueScreenBlocker : Behaviour
{
    [Inject] private readonly FtueService _ftueService = null!;

    protected override void OnCreated() =>
        Keep(_ftueService.ObserveFtueScreenBlocker().Subscribe(blocked => Object.Active = blocked));
}
