/*
 * Tests decorations and effects that stand in a scene: falling books, a laser, thrown items, the
 * backpack and highlights. Each test adds its component to the Skirmish held by the class, fills
 * its private fields by name through With, lets frames pass where the component needs them and
 * then looks at the objects around it. Renaming such a field breaks these tests at run time, not
 * when compiling.
 */
using Engine.Content;
using Engine.Loop;
using Engine.Objects;
using Engine.Physics;
using Engine.Rendering;
using Engine.Ui;
using Talvik.Inventory;
using Talvik.Presentation.Effects;
using Talvik.Presentation.Props;
using Talvik.Rewards;
using Talvik.Roster;

namespace Game.Tests.Presentation;

public sealed class PropTests : IDisposable
{
    private readonly Skirmish _place = new();

    public void Dispose() => _place.Dispose();

    [Fact]
    public void Floating_objects_go_with_every_second_hit_the_last_first()
    {
        SceneObject[] books = [new("a"), new("b"), new("c")];
        var boss = _place.Add<LibraryBossFloatingObjects>().With("floatingObjects", books).With("hitsPerObject", 2);
        _place.Frame();
        // Three hits at two per object take away just one, the last. The nine that follow make
        // twelve where six would do, so hits beyond the last object must do no harm.
        for (int i = 0; i < 3; i++) boss.AnimEventHit();
        Assert.Equal([true, true, false], books.Select(static book => book.Active));
        for (int i = 0; i < 9; i++) boss.AnimEventHit();
        Assert.DoesNotContain(books, static book => book.Active);
    }

    [Theory]
    [InlineData(4, 3.4f, true)]
    [InlineData(40, 10, false)]
    public void A_laser_ends_at_what_it_hits_or_at_its_full_length(float wallAt, float end, bool sparkles)
    {
        // The box is one unit deep, so its near face is at 3.5, and the offset of 0.1 pulls the
        // sparks back to 3.4. The wall at 40 is out of reach: the beam ends at 10, without offset
        // or sparks.
        _place.Add<BoxCollider>().Transform.Position = new Vector3(0, 0, wallAt);
        var sparks = _place.Add<Particles>();
        _place.Add<Laser>().With("hitEffect", sparks.Object).With("maxLength", 10f).With("hitOffset", 0.1f);
        _place.For(0.1f);
        Assert.Equal(end, sparks.Transform.Position.Z, 0.01f);
        Assert.Equal(sparkles, sparks.IsEmitting);
    }

    [Fact]
    public void Items_are_thrown_out_to_all_sides_and_come_to_rest()
    {
        var coin = new SceneObject("coin").Add<ThrownBody>();
        _place.Add<ItemSpawner>().With("initialVelocity", 3f).SpawnItem(coin.Object, 5).Detach();
        _place.For(2);
        var thrown = GameLoop.Current.Scenes.FindAll<ThrownBody>();
        // Five different places show that the items do not lie on one another. The coin that they
        // are copied from must not turn up among them, as it would add a sixth.
        Assert.Equal(5, thrown.Select(static body => body.Transform.Position).Distinct().Count());
        Assert.All(thrown, static body => Assert.Equal(0.75f, body.Transform.Position.Length(), 0.1f));
    }

    [Fact]
    public void A_backpack_begins_without_effects_and_wears_the_icon_and_decoration_of_its_reward()
    {
        var assets = _place.Get<ContentLibrary>();
        var (dust, icon) = (new SceneObject("dust"), new Image());
        SceneObject[] bows = [new("plain"), new("fine")];
        var events = _place.Add<BackpackAnimationEvents>().With("landEffect", dust);
        var visuals = _place.Add<BackpackItemVisuals>().With("spriteRenderers", new[] { icon })
            .With("rarityObjects", Array.ConvertAll(bows, static bow => new BackpackItemVisuals.RarityObjects { Objects = [bow] }))
            .With("rewardIconAssets", assets.Get<RewardIconAssets>("items/reward-icons"));
        // The effect is switched off when the component starts, so a frame has to pass before that
        // can be seen.
        _place.Frame();
        Assert.False(dust.Active);
        events.BackpackLandEnable();
        Assert.True(dust.Active);

        // Items without a rarity are left out because the comparison reads Order from each. The
        // commonest gets the first decoration; a rarity beyond the list gets the last.
        var commonest = assets.All<InventoryItemDefinition>().Where(static item => item.Rarity != null)
            .MinBy(static item => item.Rarity!.Order)!;
        visuals.RewardItem = new Item(commonest);
        Assert.Equal((commonest.Icon, true, false), (icon.Sprite, bows[0].Active, bows[1].Active));
        // Rarer than the last decoration.
        visuals.RewardItem = new Item(assets.All<CharacterConfig>().MaxBy(static hero => hero.Rarity!.Order)!);
        Assert.Equal((false, true), (bows[0].Active, bows[1].Active));
    }

    [Fact]
    public void A_highlight_lasts_while_it_is_enabled_and_is_in_nobody_s_way()
    {
        var prop = _place.Add<BoxCollider>().Object;
        var highlight = new SceneObject("highlight", prop.Scene)
            .Add(new ObjectHighlight().With("objectToCopy", prop).With("material", new Material()));
        // The highlight is a copy hung below the prop, there without waiting for a frame. Its
        // collider has to be off, or it would block whatever touches the prop.
        Assert.False(Assert.Single(prop.Children).Get<Collider>()!.Enabled);
        highlight.Enabled = false;
        // The copy is looked for only after a frame, which gives its removal time to take effect.
        _place.Frame();
        Assert.Empty(prop.Children);
    }
}
