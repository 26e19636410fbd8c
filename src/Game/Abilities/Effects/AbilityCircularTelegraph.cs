using Engine.Content;
using Engine.Injection;
using Engine.Loop;
using Engine.Rendering;
using Engine.Values;
using Talvik.Fight;
using Talvik.Presentation.Entities;
using Talvik.Stats;

namespace Talvik.Abilities;

/// <summary>Draws the ring where an ability will land, as a disc, a ring or a cone, and marks the floor under all whom it will hit.</summary>
public sealed class AbilityCircularTelegraph : AbilityVisualEffectSign
{
    private const string _outsideRadiusId = "_OutsideRadius", _insideRadiusId = "_InsideRadius", _angleId = "_Angle";
    private const string _tintId = "_Tint", _gradientFill = "_GradientFill", _mainTex = "_MainTex";

    /// <summary>How strong it is while it steps back, and how much its strength changes in a second.</summary>
    private const float QuietStrength = 0.35f, Pace = 5;

    /// <summary>The same for a ring that is not there, of which only a line stays: real ones have to be much louder.</summary>
    private const float MirageStrength = 0.5f, MirageOutline = 0.2f, MiragePace = 1.6f;

    [Authored(Required = true)] private GroundSign _abilityEffectArea = null!;

    [Authored(Required = true)] private BlowRing _ring = null!;

    /// <summary>The colour of a ring that is not there.</summary>
    [Authored] private Colour? _mirage;

    [Inject] private readonly BlowAnswerService _blowAnswerService = null!;

    public bool IsMirage => _ring.IsMirage;

    public override void SetupVFX()
    {
        base.SetupVFX();
        if (_ring.Clock is not { Ability: var ability } clock) return;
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
        ShowColour();
        _abilityEffectArea.IsHunting = GreatBlows.IsAnnounced(ability) && GreatBlows.AnswerTo(ability) == BlowAnswer.Heal;
        if (ability.BaseModule.TelegraphTexture is { } texture) material.SetInt(_mainTex, (int)texture);
        if (IsMirage) _abilityEffectArea.Strength = MirageStrength;
        Begin(clock);
        ShowStruck();
    }

    protected override void OnFrame()
    {
        base.OnFrame();
        ShowStruck();
        bool isHarmless = _abilityEffectArea.Struck.Count == 0; // then it leaves altogether, as its maker's sign does
        float strength = _abilityEffectArea.Strength;
        _abilityEffectArea.Outline = IsMirage && !_ring.IsOver ? MirageOutline : 0;
        if (_ring.IsOver) _abilityEffectArea.Strength = LingerTime > 0 ? MathF.Max(0, strength - GameTime.Delta / LingerTime) : 0;
        else if (IsMirage) _abilityEffectArea.Strength = MathF.Max(0, strength - MiragePace * GameTime.Delta);
        else if (IsQuiet) _abilityEffectArea.Strength = MathF.Max(isHarmless ? 0 : QuietStrength, strength - Pace * GameTime.Delta);
        else _abilityEffectArea.Strength = MathF.Min(1, strength + Pace * GameTime.Delta);
    }

    private protected override bool IsCalledOff => _ring.IsOver;

    private protected override void Fill(float share)
    {
        _abilityEffectArea.Material.SetFloat(_gradientFill, share);
        if (Ability is { Phase: AbilityPhase.Casting }) ShowColour(); // its maker's shield may come up, or break, while it fills
    }

    private void ShowColour() => _abilityEffectArea.Material.SetColour(_tintId, _mirage ?? FindCallColour() ?? GetAllegianceColour());

    /// <summary>Of several blows the first one marks a hero: two colours on each other would be none.</summary>
    private bool IsMarkedByAnother(BaseStats hero) =>
        _blowAnswerService.FindThreat(hero) is { Blow: var first } && first != Ability && first.Rings.Exists(static ring => !ring.IsOver);

    private void ShowStruck()
    {
        _abilityEffectArea.Struck.Clear();
        var struck = _ring.FindStruck();
        for (int i = 0; i < struck.Count; i++) // in every frame, so it uses no memory
            if (!IsMarkedByAnother(struck[i])) _abilityEffectArea.Struck.Add(BlowMotion.FeetOf(struck[i]));
    }
}
