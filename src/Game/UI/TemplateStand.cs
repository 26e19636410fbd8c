using System.Collections;
using Engine.Content;
using Engine.Figures;
using Engine.Loop;
using Engine.Objects;
using Engine.Rendering;

namespace Talvik.UI;

/// <summary>Holds one copy of a template, such as the figure in a screen's model view.</summary>
public sealed class TemplateStand : Behaviour
{
    /// <summary>How the copy is painted; none leaves it as it is.</summary>
    [Authored] private Material? _material;

    private Template? _currentPrefab;
    private SceneObject? _currentPrefabInstance;

    /// <summary>The first animator of what stands here.</summary>
    public Animator? Animator => _currentPrefabInstance?.GetBelow<Animator>(withInactive: true);

    /// <summary>False while a figure of what stands here is still being built.</summary>
    public bool IsReady => _currentPrefabInstance?.GetAllBelow<Model>().TrueForAll(model => model.Ready.IsCompleted) != false;

    /// <summary>The same template again keeps its copy; none clears the stand.</summary>
    public void Show(Template? template)
    {
        if (template == _currentPrefab) return;
        _currentPrefab = template;
        _currentPrefabInstance?.Destroy();
        _currentPrefabInstance = template?.Root.Copy(Object);
        if (_material == null || _currentPrefabInstance == null) return;
        foreach (var model in _currentPrefabInstance.GetAllBelow<Model>()) model.Material = _material;
    }

    /// <summary>
    /// Endless steps: the figure greets as soon as it is built, then fidgets after pauses of so many seconds of game time.
    /// </summary>
    public IEnumerator GreetAndFidget(float minIdleDelay, float maxIdleDelay)
    {
        while (!IsReady) yield return null;
        Animator?.States.SetTrigger("CharSelect");
        while (true)
        {
            double next = GameTime.Seconds + GameRandom.Between(minIdleDelay, maxIdleDelay);
            while (GameTime.Seconds < next) yield return null; // a pause would be the only thing that an idle screen allocates
            Animator?.States.SetTrigger("Idle");
        }
    }
}
