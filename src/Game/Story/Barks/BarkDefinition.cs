using Engine.Content;
using R3;
using Talvik.Entities;

namespace Talvik.Barks;

/// <summary>A short line that somebody calls out during a run.</summary>
public sealed class BarkDefinition : Asset
{
    /// <summary>Of all lines that could be said, those of the highest tier are.</summary>
    public int BarkTier;

    /// <summary>How likely it is among the others of its tier.</summary>
    public float BarkWeight = 1;

    /// <summary>Who has one of these may say it. Without any it is a chance of silence.</summary>
    public EntityTag[] BarkTags = [];

    /// <summary>Who has one of these may not.</summary>
    public EntityTag[] ExcludeTags = [];

    /// <summary>Answers the line before.</summary>
    public bool Reply;
    public bool AllowDeadSpeaker;
    public string BarkText = "";

    /// <summary>Any of them makes it possible.</summary>
    [Authored] private List<IBarkTrigger> _triggers = [];

    public bool IsEmptyBark => BarkTags.Length == 0;

    public Observable<Unit> ObserveTriggers() => _triggers.Select(static trigger => trigger.ObserveTrigger()).Merge();
}
