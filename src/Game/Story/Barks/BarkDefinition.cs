using Engine.Content;
using R3;
using Talvik.Abilities;
using Talvik.Entities;

namespace Talvik.Barks;

/// <summary>A short line that somebody calls out during a run.</summary>
public sealed class BarkDefinition : Asset
{
    /// <summary>Among the lines that could be said, only those of the highest tier are drawn.</summary>
    public int BarkTier;

    /// <summary>How likely the line is among the others of its tier.</summary>
    public float BarkWeight = 1;

    /// <summary>A speaker needs one of these tags. A line without any stands for a chance of silence.</summary>
    public EntityTag[] BarkTags = [];

    /// <summary>Speakers with one of these tags may not say the line.</summary>
    public EntityTag[] ExcludeTags = [];

    /// <summary>The line answers the line before it.</summary>
    public bool Reply;
    public bool AllowDeadSpeaker;

    /// <summary>What is called out. Of several lines one is, and they take turns.</summary>
    public string BarkText = "";

    /// <summary>Any one of these triggers makes the line possible.</summary>
    [Authored] private List<IBarkTrigger> _triggers = [];

    /// <summary>It tells what a foe is about to do. Once that has begun, it comes too late.</summary>
    public bool IsWarning => _triggers.Exists(static trigger => trigger is GreatBlowTrigger);

    /// <summary>It tells which card its speaker will see through: "Not twice!" alone explains nothing.</summary>
    public bool TellsRule => _triggers.Exists(static trigger => trigger is FoeLearnsTrigger);

    /// <summary>Whether it tells of something else than what a foe has just begun: players would read two opposite orders.</summary>
    public bool IsBeliedBy(Ability blow) => IsWarning && !_triggers.Exists(trigger => trigger is GreatBlowTrigger warning && warning.IsAbout(blow));

    public bool IsEmptyBark => BarkTags.Length == 0;

    public Observable<Unit> ObserveTriggers() => _triggers.Select(static trigger => trigger.ObserveTrigger()).Merge();
}
