using Engine.Ui;
using Talvik.Common.UI;
using Talvik.Fight;
using Talvik.Screens.CombatHud;
using Talvik.StatusEffects;

namespace Game.Tests.Screens;

public class DamageTextTests
{
    [Fact]
    public void The_sign_of_a_status_covers_no_digit_of_what_it_takes()
    {
        using var fight = new QuietFight();
        var bruna = fight.Bruna.Stats;
        var storm = fight.Play.Asset<StatusEffect>("statuses/storms/snow");
        bruna.ModifyHealth(new HealthChangedSource { StatusEffect = storm, Delta = -0.2f * bruna.GetMaxHealth(), IgnoreDefence = true, IgnoreEvasion = true });
        fight.Play.For(0.3f);
        var text = Assert.Single(fight.Play.Loop.Scenes.FindAll<DamageTextUI>()).Object;
        var sign = text.Find("word/star/effect")!;
        Assert.True(sign.ActiveInScene);
        Assert.True(UIUtils.GetScreenRect((UiRect)sign.Transform).Right < UIUtils.GetScreenRect(text.GetBelow<Label>()!).Left);
    }
}
