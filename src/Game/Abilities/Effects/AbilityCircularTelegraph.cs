using Engine.Content;
using Engine.Injection;
using Engine.Loop;
using Engine.Rendering;
using Engine.Values;
using Talvik.Roster;
using Talvik.Stats;

namespace Talvik.Abilities;

/// <summary>Shows where an ability will land, a disc, ring or cone, and which heroes it will hit there.</summary>
public sealed class AbilityCircularTelegraph : AbilityVisualEffectSign
{
    private const string _outsideRadiusId = "_OutsideRadius", _insideRadiusId = "_InsideRadius", _angleId = "_Angle";
    private const string _tintId = "_Tint", _gradientFill = "_GradientFill", _mainTex = "_MainTex";

    /// <summary>How strong it is while it steps back, and how much its strength changes in a second.</summary>
    private const float QuietStrength = 0.35f, Pace = 5;

    [Authored(Required = true)] private GroundSign _abilityEffectArea = null!;

    /// <summary>The colour of a ring that is not there. It marks nobody.</summary>
    [Authored] private Colour? _mirage;

    [Inject] private readonly CharacterService _characterService = null!;

    /// <summary>When each hero who stands in it came there, in seconds of the game's clock.</summary>
    private readonly Dictionary<BaseStats, double> _arrivals = [];

    /// <summary>Whom it hits where it lies, and nobody else. Once it is over they are those whom it has hit.</summary>
    private readonly HashSet<BaseStats> _marked = [];

    public bool IsMirage => _mirage != null;

    public bool MarksAnybody => _marked.Count > 0;

    public bool Marks(BaseStats hero) => _marked.Contains(hero);

    public override void SetupVFX()
    {
        base.SetupVFX();
        if (Ability is not { } ability) return;
        var (p, s) = (ability.TargetShape.PrimaryMeasurement, ability.TargetShape.SecondaryMeasurement);
        var (scale, inside, angle) = ability.TargetShape.Shape switch
        {
            AbilityShapes.Sphere => (new Vector3(s, 1, s), s > 0 ? p / s : 0, 1f),
            AbilityShapes.Rectangle => (new Vector3(p, 1, s), 0, 1),
            AbilityShapes.Cone => (new Vector3(s, 1, s), 0, p / 360),
            _ => (Vector3.Zero, 0, 1),
        };
        Transform.LocalScale = scale;
        var material = _abilityEffectArea.Material;
        material.SetFloat(_outsideRadiusId, 1);
        material.SetFloat(_insideRadiusId, inside);
        material.SetFloat(_angleId, angle);
        material.SetColour(_tintId, _mirage ?? GetAllegianceColour());
        if (ability.BaseModule.TelegraphTexture is { } texture) material.SetInt(_mainTex, (int)texture);
        Begin(ability);
        ability.Rings.Add(this);
        MarkHeroes(isNew: true);
    }

    protected override void OnFrame()
    {
        base.OnFrame();
        MarkHeroes(isNew: false);
        bool isHarmless = !IsMirage && _abilityEffectArea.Struck.Count == 0; // then it leaves altogether, as its maker's sign does
        float strength = _abilityEffectArea.Strength;
        if (IsOver) _abilityEffectArea.Strength = LingerTime > 0 ? MathF.Max(0, strength - GameTime.Delta / LingerTime) : 0;
        else if (IsQuiet) _abilityEffectArea.Strength = MathF.Max(isHarmless ? 0 : QuietStrength, strength - Pace * GameTime.Delta);
        else _abilityEffectArea.Strength = MathF.Min(1, strength + Pace * GameTime.Delta);
    }

    private protected override bool IsCalledOff =>
        Ability!.CastType == AbilityCastType.Self && AbilitySource?.Stats is null or { IsDead: true };

    private protected override void Fill(float share) => _abilityEffectArea.Material.SetFloat(_gradientFill, share);

    /// <param name="isNew">Whoever stands there when it appears is marked, however soon it is full.</param>
    private void MarkHeroes(bool isNew)
    {
        _abilityEffectArea.Struck.Clear();
        if (IsOver || IsMirage || Ability is not { } ability) return;
        if (!GreatBlows.HitsPlace(ability))
        {
            foreach (var target in ability.FindTargets()) _abilityEffectArea.Struck.Add(target.Transform.Position);
            return;
        }
        foreach (var hero in _characterService.SpawnedCharacters)
        {
            if (hero.Stats.IsDead || !IsValidTarget(hero.Stats) || !GreatBlows.Covers(ability, Transform, hero.Transform.Position))
            {
                _arrivals.Remove(hero.Stats);
                _marked.Remove(hero.Stats);
                continue;
            }
            _arrivals.TryAdd(hero.Stats, GameTime.Seconds);
            if (isNew || GameTime.Seconds + SecondsLeft - _arrivals[hero.Stats] >= GreatBlows.Notice) _marked.Add(hero.Stats);
            if (Marks(hero.Stats)) _abilityEffectArea.Struck.Add(hero.Transform.Position);
        }
    }
}
