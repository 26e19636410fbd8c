namespace Engine.Scenes;

/// <summary>A behaviour that needs something slow, such as figures or pictures, before its scene may appear.</summary>
public interface IPrepared
{
    /// <summary>Called when the injected fields are filled and nothing of the scene is created yet.</summary>
    Task Prepare();
}
