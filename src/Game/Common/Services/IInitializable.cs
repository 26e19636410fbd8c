namespace Talvik.Common.Services;

/// <summary>A service that has something to do once all services are there.</summary>
public interface IInitializable
{
    void Initialize();
}
