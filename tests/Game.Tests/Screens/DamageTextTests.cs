using Engine.Ui;
using Talvik.Abilities;
using Talvik.Common.UI;
using Talvik.Fight;
using Talvik.Presentation.Cameras;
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

    /// <summary>Some blows hurt in two ways, and some come down three times.</summary>
    [Fact]
    public void What_a_great_blow_does_in_several_parts_is_one_number()
    {
        using var fight = new QuietFight();
        var bruna = fight.Bruna.Stats;
        float health = bruna.Health;
        foreach (float pause in (float[])[0.1f, 0.5f, 0.5f])
        {
            Hurt(440, AbilityType.PhysicalAbility);
            string whole = $"-{MathF.Ceiling(health - bruna.Health)}";
            Assert.Equal([whole], Numbers());
            Assert.Equal(whole, fight.Play.Ui.Read(fight.BrunasPanel.Find("hit")!));
            fight.Play.For(pause);
        }
        fight.Play.For(4);
        bruna.SetHealth(bruna.GetMaxHealth());
        for (int i = 0; i < 2; i++) Hurt(200, AbilityType.BasicAttack); // each is a blow of its own
        fight.Play.For(0.8f);
        Assert.Equal(2, Numbers().Length);

        void Hurt(float harm, AbilityType type)
        {
            bruna.ModifyHealth(new HealthChangedSource(fight.Odell.Stats, -harm) { AbilityType = type, IgnoreDefence = true, IgnoreEvasion = true });
            fight.Play.Frame();
        }

        string[] Numbers() => fight.Play.Ui.Read("numbers").Split(' ', StringSplitOptions.RemoveEmptyEntries);
    }

    /// <summary>Whoever has pressed it wants to know what it did, and not to add up. Of a tank's card that is whom it has made dizzy.</summary>
    [Theory]
    [InlineData("abilities/pim/unlabelled-flask", @"^\d+$", null)]
    [InlineData("abilities/bruna/door-slam", "^$", "Dizzy x3")]
    public void What_a_card_does_to_several_foes_is_told_once(string card, string numbers, string? word)
    {
        using var fight = new QuietFight();
        fight.Deal(fight.Bruna, card);
        fight.GetReady();
        foreach (int aside in (int[])[-1, 0, 1]) fight.Foe("creaky-chair", aside: aside);
        fight.Play.For(0.2f);
        fight.Play.Press("<Keyboard>/2");
        fight.Play.For(1);
        Assert.Matches(numbers, fight.Play.Ui.Read("numbers").Trim());
        Assert.Equal(word, fight.Read("combo/word"));
    }

    [Fact]
    public void No_word_makes_way_for_a_number_that_cannot_be_seen()
    {
        using var fight = new QuietFight();
        var (order, head) = (fight.Play.Loop.Scenes.FindAll<ReadingOrder>().Single(), fight.Bruna.Stats.HealthBarPosition);
        var word = fight.BrunasPanel.GetBelow<Label>()!;
        fight.Bruna.Stats.ModifyHealth(new HealthChangedSource { Delta = -0.5f * fight.Bruna.Stats.GetMaxHealth(), IgnoreDefence = true, IgnoreEvasion = true });
        fight.Play.For(0.2f);
        Assert.Single(order.FindTaken(word));
        head.Position -= 100 * fight.Play.Service<CameraService>().MainCamera!.View.Forward;
        fight.Play.Frame();
        Assert.Empty(order.FindTaken(word));
    }

    [Theory]
    [InlineData(-1)]
    [InlineData(1)]
    public void What_a_shield_took_is_written_within_the_picture_whoever_stands_at_its_edge(int side)
    {
        using var fight = new QuietFight();
        var bruna = fight.Bruna.Stats;
        var view = fight.Play.Service<CameraService>().MainCamera!.View;
        var head = bruna.HealthBarPosition;
        while (view.ToScreen(head.Position + 0.2f * side * view.Right).X is > 0 and var x && x < GameScreen.Width) head.Position += 0.1f * side * view.Right;
        bruna.ModifyShield(0.5f * bruna.GetMaxHealth());
        bruna.ModifyHealth(new HealthChangedSource { Delta = -0.9f * bruna.GetMaxHealth(), IgnoreDefence = true, IgnoreEvasion = true });
        fight.Play.For(1); // it follows what the blow did
        var text = Assert.Single(fight.Play.Loop.Scenes.FindAll<DamageTextUI>().Select(static text => text.Object.GetBelow<Label>()!),
            static text => text.Text.StartsWith("Shield took", StringComparison.Ordinal));
        var place = UIUtils.GetScreenRect(text);
        Assert.InRange(place.Left, 0, place.Right);
        Assert.InRange(place.Right, place.Left, GameScreen.Width);
    }
}
