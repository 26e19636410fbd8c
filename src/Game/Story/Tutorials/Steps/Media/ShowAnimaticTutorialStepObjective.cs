using Engine.Content;
using R3;
using Talvik.Animatics;
using Talvik.Scenes;

namespace Talvik.Tutorials;

/// <summary>Shows an animatic to its end. A later step has to lead out of its scene.</summary>
public sealed class ShowAnimaticTutorialStepObjective : AbstractTutorialStepObjective
{
    [Authored(Required = true)] private AnimaticConfig _animatic = null!;

    /// <summary>A lesson may begin while its scene is still loading, and no other scene can be asked for then.</summary>
    public override void Initialize()
    {
        base.Initialize();
        var loading = Container.Resolve<SceneLoaderService>().Loading;
        var animatics = Container.Resolve<AnimaticService>();
        Keep(loading.Where(static loads => !loads).Take(1).Subscribe(_ =>
        {
            if (!animatics.ShowAnimatic(_animatic, Complete)) Complete();
        }));
    }
}
