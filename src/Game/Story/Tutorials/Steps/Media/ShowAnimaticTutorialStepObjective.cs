using Engine.Content;
using R3;
using Talvik.Animatics;
using Talvik.Scenes;

namespace Talvik.Tutorials;

/// <summary>Shows an animatic to its end.</summary>
public sealed class ShowAnimaticTutorialStepObjective : AbstractTutorialStepObjective
{
    [Authored(Required = true)] private AnimaticConfig _animatic = null!;

    /// <summary>It ends in the courtyard. Otherwise a later step has to lead out of its scene.</summary>
    [Authored] private bool _leadsHome;

    /// <summary>A lesson may begin while its scene is still loading, and no other scene can be asked for then.</summary>
    public override void Initialize()
    {
        base.Initialize();
        var scenes = Container.Resolve<SceneLoaderService>();
        var animatics = Container.Resolve<AnimaticService>();
        Keep(scenes.Loading.Where(static loads => !loads).Take(1).Subscribe(_ =>
        {
            if (!animatics.ShowAnimatic(_animatic, End)) Complete();
        }));

        void End()
        {
            if (_leadsHome) scenes.ChangeGameEnvironmentScene(scenes.HubScene, persistState: true);
            Complete();
        }
    }
}
