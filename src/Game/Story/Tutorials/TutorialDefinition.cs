using Engine.Content;
using Talvik.Conditions;

namespace Talvik.Tutorials;

/// <summary>A lesson, step by step.</summary>
public sealed class TutorialDefinition : Asset
{
    /// <summary>The lesson's number among all lessons, which are got ready in this order.</summary>
    public int Index;

    /// <summary>Identifies the lesson in saved games.</summary>
    [Authored(IsId = true)] public string Id = "";

    /// <summary>Turns status effect combos off during the lesson.</summary>
    public bool DisableCombos;

    /// <summary>All of these must hold before the lesson can begin.</summary>
    public List<IGameCondition> RequiredConditions = [];

    /// <summary>
    /// The running lesson counts as done when these all come to hold, so that it does not outlive a run that ended early.
    /// </summary>
    public List<IGameCondition> OverWhen = [];

    /// <summary>Starts the lesson once its conditions hold.</summary>
    [Authored(Required = true)] public ITutorialTrigger Trigger = null!;
    [Authored(Required = true)] public AbstractTutorialStepObjective[] StepObjectives = [];

    /// <summary>The finger dims the rest of the screen in all steps, not only in those that ask for it.</summary>
    public bool DarkenBackground;
}
