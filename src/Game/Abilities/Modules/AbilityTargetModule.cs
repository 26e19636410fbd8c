using Engine.Content;
using Engine.Objects;
using Talvik.Characters;

namespace Talvik.Abilities;

/// <summary>Says whom an ability may be cast at and, when nobody chose, who is the best target.</summary>
public class AbilityTargetModule : AbilityModule
{
    [Authored] private AbilityTargetType _targetType;

    /// <summary>Layers on which targets stand.</summary>
    [Authored] private protected LayerMask _targetLayerMask = new(1025);

    /// <summary>How far its owner reaches.</summary>
    [Authored] private float _maxRange;

    /// <summary>What counts when nobody chose a target; the scores are added up.</summary>
    [Authored] private protected List<AutoTargetPriority> _targetPriortyList = [];

    /// <summary>Preferred by the priority of the same name.</summary>
    [Authored] private protected List<EntityTag> _priorityEntityTags = [];

    /// <summary>Preferred by the priority of the same name.</summary>
    [Authored] private protected List<ElementalType> _priorityElementalTypes = [];

    /// <summary>Whether the most obvious target is rather the nearest (0) or the one ahead (1).</summary>
    [Authored] private protected float _targetPriorityLerpFactor = 0.5f;

    /// <summary>Leaves out whoever scores nothing.</summary>
    [Authored] private protected bool _strictTargeting;

    /// <summary>At most so many targets, if the limit is on.</summary>
    [Authored] private protected bool _limitTargets;
    [Authored] private protected int _maxTargets = 1;

    /// <summary>Takes one of the targets by chance.</summary>
    [Authored] private protected bool _chooseOneRandomTarget;
    [Authored] private protected bool _includeDeadTargets;

    public AbilityTargetType TargetType => _targetType;
    public float MaxRange => _maxRange;
}
