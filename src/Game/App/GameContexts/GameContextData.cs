using Engine.Content;
using Talvik.Presentation.Cameras;

namespace Talvik.GameContexts;

/// <summary>What a kind of place tells to music, cameras and measurements.</summary>
public sealed class GameContextData : Asset
{
    public SceneType SceneType;
    public CameraSetup CameraSetup;
}
