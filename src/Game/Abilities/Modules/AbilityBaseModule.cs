using Engine.Content;
using Engine.Rendering;
using Engine.Ui;
using Talvik.Stats;

namespace Talvik.Abilities;

/// <summary>What every ability has: how it is shown, how long its cast takes and what it costs.</summary>
public class AbilityBaseModule : AbilityModule
{
    /// <summary>The name that players read. Skill-tree modifiers also find the ability by it.</summary>
    [Authored] private string _abilityName = "Unnamed Ability";
    [Authored] private string _abilityDescription = "Missing description";

    /// <summary>
    /// Two words for what a card is good for beside answering a foe. Players choose by them where several cards would do.
    /// </summary>
    [Authored] private string _deed = "";

    /// <summary>The same where all foes shake off what the card leaves on them. Left out, that changes nothing.</summary>
    [Authored] private string _lesserDeed = "";

    /// <summary>The same while only one foe is left, for what is said to strike many.</summary>
    [Authored] private string _deedToOne = "";

    /// <summary>Describes what the ability's next level adds.</summary>
    [Authored] private string _abilityNextLevelDescription = "";
    [Authored] private Sprite? _icon;

    /// <summary>Icon while the ability cannot be used. Left out, the usual icon stays.</summary>
    [Authored] private Sprite? _iconInactive;

    /// <summary>Picture drawn on the floor where the ability will land, instead of the usual one.</summary>
    [Authored] private SpriteMask? _telegraphTexture;
    [Authored] private AbilityType _type;

    /// <summary>Seconds from the beginning of a cast to its effect.</summary>
    [Authored(Min = 0)] private float _castTime;
    [Authored] private int _charges = 1;
    [Authored] private float _chargeRecastTime;

    /// <summary>The ability waits for the cooldown that all abilities of its owner share.</summary>
    [Authored] private bool _onGlobalCooldown = true;

    /// <summary>The ability can be cast while its owner is dead.</summary>
    [Authored] private bool _canCastOnDeath;

    /// <summary>A cast goes on when its owner dies.</summary>
    [Authored] private bool _persistAfterDeath;

    /// <summary>Where the ability takes effect.</summary>
    [Authored] private AbilityCastType _castType;

    /// <summary>Mana that a cast takes from the party's shared pool.</summary>
    [Authored] private float _manaCost;

    /// <summary>Seconds for which a cast by the player slows everybody else.</summary>
    [Authored] private float _showTimeDuration = 3;

    /// <summary>The ability's hits can set off status-effect combos.</summary>
    [Authored] private bool _canTriggerCombo;

    private BaseStats[] _targetArray = [];

    public string Name => _abilityName;
    public string Description => _abilityDescription;
    public string Deed => _deed;
    public string LesserDeed => _lesserDeed;
    public string DeedToOne => _deedToOne;
    public string NextLevelDescription => _abilityNextLevelDescription;
    public Sprite? Icon => _icon;
    public Sprite? IconInactive => _iconInactive ?? _icon;
    public SpriteMask? TelegraphTexture => _telegraphTexture;
    public AbilityType Type => _type;
    public float CastTime => _castTime;
    public int Charges => _charges;
    public float ChargeRecastTime => _chargeRecastTime;
    public bool OnGlobalCooldown => _onGlobalCooldown;
    public bool CanCastOnDeath => _canCastOnDeath;
    public bool PersistAfterDeath => _persistAfterDeath;
    public AbilityCastType CastType => _castType;
    public float ManaCost => _manaCost;
    public float ShowTimeDuration => _showTimeDuration;
    public bool CanTriggerCombo => _canTriggerCombo;

    /// <summary>Locks the target position and activates the on-channel modules.</summary>
    public virtual void ChannelAbility(BaseStats? initialTarget)
    {
        BaseAbility.TargetModule.Activate(initialTarget == null ? [] : [initialTarget]);
        BaseAbility.OnChannelBehaviour([]);
    }

    /// <summary>Chooses the targets and activates the on-cast modules.</summary>
    public virtual void CastAbility(BaseStats? initialTarget)
    {
        _targetArray = BaseAbility.TargetModule.GetTargets(initialTarget);
        BaseAbility.AddActiveTargets(_targetArray);
        BaseAbility.OnCastBehaviour(_targetArray);
    }

    public override void Activate(BaseStats[] targets)
    {
    }

    public override void Cancel() => SetActive(false);
}
