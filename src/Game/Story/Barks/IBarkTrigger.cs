using R3;

namespace Talvik.Barks;

/// <summary>Something that makes somebody speak.</summary>
public interface IBarkTrigger
{
    Observable<Unit> ObserveTrigger();
}
