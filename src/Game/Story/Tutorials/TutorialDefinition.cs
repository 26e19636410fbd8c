using Engine.Content;
using Talvik.Conditions;

namespace Talvik.Tutorials;

/// <summary>A lesson, step by step.</summary>
public sealed class TutorialDefinition : Asset
{
    /// <summary>Its place among all lessons.</summary>
    public int Index;

    /// <summary>By which saved games know it.</summary>
    [Authored(IsId = true)] public string Id = "";

    /// <summary>No combos of status effects meanwhile.</summary>
    public bool DisableCombos;

    /// <summary>All must hold before it can begin.</summary>
    public List<IGameCondition> RequiredConditions = [];

    /// <summary>When these come to hold while it runs, it counts as done: a lesson in a run must not outlive a run that went otherwise.</summary>
    public List<IGameCondition> OverWhen = [];

    /// <summary>What begins it then.</summary>
    [Authored(Required = true)] public ITutorialTrigger Trigger = null!;
    [Authored(Required = true)] public AbstractTutorialStepObjective[] StepObjectives = [];
}
