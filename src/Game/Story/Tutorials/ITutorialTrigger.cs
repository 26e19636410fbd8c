using R3;
using Talvik.Common.Services;

namespace Talvik.Tutorials;

/// <summary>What begins a lesson. It watches from its initialisation until it is disposed, again and again.</summary>
public interface ITutorialTrigger : IInitializable, IDisposable
{
    Observable<bool> ObserveTriggered();
}
