using Engine.Content;
using Engine.Ui;
using Talvik.Common.Data;
using Talvik.Stats;

namespace Talvik.Abilities;

/// <summary>What a fighter, a party or a room can do, put together from modules. Each owner casts a copy, never the asset.</summary>
public partial class Ability : Asset
{
    [Authored(IsId = true)] private SerializableGuid _guid;

    /// <summary>Name, pictures, kind, cast time and cost.</summary>
    [Authored(Required = true)] private AbilityBaseModule _baseModule = null!;

    /// <summary>Decides when the ability is ready again.</summary>
    [Authored(Required = true)] private AbilityChargeModule _chargeModule = null!;

    /// <summary>Chooses the ability's targets.</summary>
    [Authored(Required = true)] private AbilityTargetModule _targetModule = null!;

    /// <summary>Cutscene shown before each cast.</summary>
    [Authored] private AbilityCutsceneModule? _cutsceneModule;

    /// <summary>Modules that run when the owner begins to cast.</summary>
    [Authored] private List<AbilityModule> _onChannelModules = [];

    /// <summary>Modules that run when the ability fires; the cast lasts until they are done.</summary>
    [Authored] private List<AbilityModule> _onCastModules = [];

    /// <summary>Modules that run each time a projectile or area of the ability hits.</summary>
    [Authored] private List<AbilityModule> _onTriggerModules = [];

    /// <summary>The owner casts no other ability while this one is being cast.</summary>
    [Authored] private bool _blockingCast = true;

    /// <summary>The same for an ability and all its copies.</summary>
    public SerializableGuid Guid { get => _guid; set => _guid = value; }

    public AbilityBaseModule BaseModule { get => _baseModule; set => _baseModule = value; }
    public AbilityChargeModule ChargeModule { get => _chargeModule; set => _chargeModule = value; }
    public AbilityTargetModule TargetModule { get => _targetModule; set => _targetModule = value; }
    public AbilityCutsceneModule? CutsceneModule { get => _cutsceneModule; set => _cutsceneModule = value; }
    public List<AbilityModule> OnChannelModules => _onChannelModules;
    public List<AbilityModule> OnCastModules => _onCastModules;
    public List<AbilityModule> OnHitModules => _onTriggerModules;
    public bool BlockingCast { get => _blockingCast; set => _blockingCast = value; }

    /// <summary>The name that players read, not the asset's name.</summary>
    public string Name => _baseModule.Name;
    public string Description => AbilityNumbers.FillIn(_baseModule.Description, this);
    public string Deed => _baseModule.Deed;
    public string LesserDeed => _baseModule.LesserDeed;
    public string DeedToOne => _baseModule.DeedToOne;
    public string NextLevelDescription => _baseModule.NextLevelDescription;
    public Sprite? Icon => _baseModule.Icon;
    public Sprite? IconInactive => _baseModule.IconInactive;
    public AbilityType Type => _baseModule.Type;
    public AbilityCastType CastType => _baseModule.CastType;

    /// <summary>In seconds, that of the present cast too, which may take longer than others.</summary>
    public float CastTime => _baseModule.CastTime + _longerBy;

    /// <summary>What a cast takes from the party's mana now. It is whole, so that it costs what its card says.</summary>
    public float ManaCost => MathF.Round(_baseModule.ManaCost * (AbilitySource.Stats?.GetStatValue(Stat.ManaCost) ?? 1));
    public bool CanCastOnDeath => _baseModule.CanCastOnDeath;
    public bool PersistAfterDeath => _baseModule.PersistAfterDeath;
    public float ChargeRecastTime => _baseModule.ChargeRecastTime;
    public bool OnGlobalCooldown => _baseModule.OnGlobalCooldown;
    public float MaxRange => _targetModule.MaxRange;
    public AbilityTargetType TargetType => _targetModule.TargetType;
}
