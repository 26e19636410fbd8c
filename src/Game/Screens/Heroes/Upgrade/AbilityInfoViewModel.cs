using Engine.Content;
using Engine.Objects;
using Engine.Ui;
using Engine.Values;
using Talvik.Abilities;
using Talvik.Common.Text;
using Talvik.Common.Tween;
using Talvik.Roster;
using Talvik.UI;

namespace Talvik.Screens.Heroes;

/// <summary>An ability's card on the hero page. That of the supercharge shows how far it is learnt, and leads to the skill tree.</summary>
public sealed class AbilityInfoViewModel : AbstractViewModel<AbilityInfoModel>
{
    /// <summary>Nobody feels less than this part of what a card did before.</summary>
    private const int FeltShare = 50;

    [Authored(Required = true)] private Image _icon = null!;

    /// <summary>The coloured tile behind the icon, which passive abilities lack.</summary>
    [Authored(Required = true)] private SceneObject _iconBackground = null!;

    /// <summary>Holds icon and tile. A supercharge has its skill's sign instead.</summary>
    [Authored(Required = true)] private SceneObject _abilityIconLayout = null!;
    [Authored(Required = true)] private SkillTreeNodeViewModel _superchargeAbilityIcon = null!;
    [Authored(Required = true)] private SkillTreeNodeViewModel _superchargeModifierIcon = null!;
    [Authored(Required = true)] private SceneObject _superchargeModifierLayout = null!;
    [Authored(Required = true)] private Label _type = null!;
    [Authored(Required = true)] private Label _name = null!;
    [Authored(Required = true)] private Label _description = null!;
    [Authored(Required = true)] private Button _skillTreeButton = null!;

    /// <summary>Shown while skill points wait to be spent.</summary>
    [Authored(Required = true)] private SceneObject _skillPointsLayout = null!;
    [Authored(Required = true)] private Label _skillPointsLabel = null!;

    /// <summary>Shown for an ability that damages or heals.</summary>
    [Authored(Required = true)] private SceneObject _effectLayout = null!;
    [Authored(Required = true)] private Label _effectTypeLabel = null!;
    [Authored(Required = true)] private Label _effectValueLabel = null!;
    [Authored] private Colour _damageEffectColour = new(1, 0.92156863f, 0.015686275f);
    [Authored] private Colour _healingEffectColour = new(0, 1, 0);

    /// <summary>By how much the card of every fight has just grown stronger, if it can be felt, and the effect for it.</summary>
    [Authored(Required = true)] private Label _growth = null!;
    [Authored] private AbstractTweener? _growthTweener;

    private (string Name, int Effect) _shown = ("", 0);

    protected override void OnStarted() => OnClick(_skillTreeButton, model => model.OnSkillTreeButton);

    protected override void OnModelChanged()
    {
        if (Model is not { } model) return;
        bool isSupercharge = model.AbilityType == AbilityType.SuperchargeAbility;
        _icon.Sprite = model.Icon;
        _iconBackground.Active = model.AbilityType != AbilityType.PassiveAbility;
        _abilityIconLayout.Active = !isSupercharge;
        _type.Text = model.AbilityType.Word();
        _name.Text = model.Name;
        _description.Text = model.Description;

        _superchargeAbilityIcon.Model = model.SuperchargeAbility;
        _superchargeModifierIcon.Model = model.SuperchargeAbilityModifier;
        _skillTreeButton.Object.Active = isSupercharge;
        _superchargeModifierLayout.Active = model.SuperchargeAbility?.Level > 0; // before, its plus would seem to be what teaches the supercharge
        _skillPointsLabel.Text = NumberTexts.Of(model.SkillPointsToSpend);
        _skillPointsLayout.Active = model.SkillPointsToSpend > 0;
        ShowEffect(model.AbilityEffectModel);
        ShowGrowth(model);
    }

    private void ShowEffect(AbilityEffectModel? effect)
    {
        _effectLayout.Active = effect != null;
        if (effect == null) return;
        bool heals = effect.EffectType == AbilityEffectType.Healing;
        _effectTypeLabel.Text = heals ? "Healing:" : "Damage:";
        _effectValueLabel.Text = (heals ? "+" : "") + Whole(effect.EffectValue) + (effect.IsForEach ? " each" : "");
        _effectValueLabel.Colour = heals ? _healingEffectColour : _damageEffectColour;
    }

    private static int Whole(float effect) => (int)MathF.Round(effect);

    private void ShowGrowth(AbilityInfoModel model)
    {
        var before = _shown;
        _shown = (model.Name, Whole(model.AbilityEffectModel?.EffectValue ?? 0));
        int growth = before.Name == _shown.Name && model.AbilityType.IsUsualCard() ? _shown.Effect - before.Effect : 0;
        bool isFelt = growth * FeltShare > before.Effect;
        _growth.ShowUnlessEmpty(isFelt ? $"+{growth}" : null);
        _effectTypeLabel.Object.Active = !isFelt; // there is no room for both
        if (growth > 0) _growthTweener?.Replay();
    }
}
