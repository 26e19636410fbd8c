using R3;

namespace Talvik.Tutorials;

/// <summary>What begins a lesson.</summary>
public interface ITutorialTrigger
{
    Observable<bool> ObserveTriggered();
}
