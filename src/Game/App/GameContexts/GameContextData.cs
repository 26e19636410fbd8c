using Engine.Content;
using Talvik.Presentation.Cameras;

namespace Talvik.GameContexts;

/// <summary>A scene's type and cameras, by which music, cameras and measurements follow the player.</summary>
public sealed class GameContextData : Asset
{
    public SceneType SceneType;
    public CameraSetup CameraSetup;
}
