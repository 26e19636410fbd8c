namespace Talvik.Common.Services;

/// <summary>A service that has something to do in every frame.</summary>
public interface ITickable
{
    void Tick();
}
