using Engine.Content;
using Engine.Injection;
using Engine.Loop;
using Engine.Rendering;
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

    [Authored(Required = true)] private GroundSign _abilityEffectArea = null!;

    [Authored(Required = true)] private BlowRing _ring = null!;

    [Inject] private readonly BlowAnswerService _blowAnswerService = null!;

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
        _abilityEffectArea.Harm = GetAllegianceColour();
        _abilityEffectArea.IsHunting = GreatBlows.IsAnnounced(ability) && GreatBlows.IsAfterOne(ability);
        if (ability.BaseModule.TelegraphTexture is { } texture) material.SetInt(_mainTex, (int)texture);
        Begin(clock);
        ShowStruck();
    }

    protected override void OnFrame()
    {
        base.OnFrame();
        bool isHarmless = _abilityEffectArea.Struck.Count == 0; // then it leaves altogether, as its maker's sign does
        float strength = _abilityEffectArea.Strength;
        if (_ring.IsOver) _abilityEffectArea.Strength = LingerTime > 0 ? MathF.Max(0, strength - GameTime.Delta / LingerTime) : 0;
        else if (IsQuiet && !_abilityEffectArea.IsHunting)
            _abilityEffectArea.Strength = MathF.Max(isHarmless ? 0 : QuietStrength, strength - Pace * GameTime.Delta);
        else _abilityEffectArea.Strength = MathF.Min(1, strength + Pace * GameTime.Delta);
    }

    /// <summary>Once all have moved, or the marks would trail behind them.</summary>
    protected override void OnLateFrame() => ShowStruck();

    private protected override bool IsCalledOff => _ring.IsOver;

    private protected override void Fill(float share)
    {
        _abilityEffectArea.Material.SetFloat(_gradientFill, share);
        if (Ability is { Phase: AbilityPhase.Casting }) ShowColour(); // its maker's shield may come up, or break, while it fills
    }

    /// <summary>Whatever leaves players a choice has the colours of both answers.</summary>
    private void ShowColour()
    {
        _abilityEffectArea.Material.SetColour(_tintId, FindCallColour() ?? GetAllegianceColour());
        _abilityEffectArea.RightTint = Ability is { } blow && GreatBlows.CallOf(blow) == BlowAnswer.Either ? FindColourOf(BlowAnswer.Heal) : null;
    }

    /// <summary>
    /// Only those are marked who are about to lose something, if only time, and of several blows by the first: two marks on each other
    /// would be none.
    /// </summary>
    private bool IsToBeMarked(BaseStats hero) => _blowAnswerService.FindThreat(hero) is { Blow: var first }
        ? first == Ability || !first.Rings.Exists(static ring => !ring.IsOver)
        : GreatBlows.ForeseeLoss(Ability!, hero) > 0 || _blowAnswerService.WillHinder(Ability!, hero);

    private void ShowStruck()
    {
        _abilityEffectArea.Struck.Clear();
        var struck = _ring.FindStruck();
        for (int i = 0; i < struck.Count; i++) // in every frame, so it uses no memory
            if (IsToBeMarked(struck[i])) _abilityEffectArea.Struck.Add(BlowMotion.FeetOf(struck[i]));
    }
}
