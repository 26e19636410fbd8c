/*
 * Checks how a Container makes, shares, fills and takes down services. Each test binds a few of
 * the small private classes at the end, builds a container and resolves from it. Left and Right
 * need each other through fields, Egg and Hen through constructors, which is the difference
 * between a circle that works and one that must be refused. Route mixes given arguments with a
 * service, and Lamp shows whether it was disposed.
 */
using Engine.Injection;

namespace Engine.Tests.Injection;

public class ContainerTests
{
    [Fact]
    public void Services_may_need_each_other()
    {
        using var container = Container.Build(bind =>
        {
            bind.Single<Left>();
            bind.Single<Right>();
        });
        var left = container.Resolve<Left>();
        // The circle closes on the same object: Right has to receive the Left that is still being
        // filled, not a second one.
        Assert.Same(left, left.Right.Left);
    }

    [Fact]
    public void A_bulk_request_answers_in_the_order_of_binding_and_shares_the_instances()
    {
        using var container = Container.Build(bind =>
        {
            bind.Single<Second>();
            bind.Single<First>();
            // A separate instance bound under the interface. The two singles above are bound by
            // class alone and still answer for INamed.
            bind.Value<INamed>(new Second());
        });
        var all = container.ResolveAll<INamed>();
        Assert.Equal(["second", "first", "second"], all.Select(named => named.Name));
        // The bulk request hands out the single itself; a fresh instance would fail here.
        Assert.Same(container.Resolve<Second>(), all[0]);
    }

    [Fact]
    public void A_child_serves_its_own_before_its_parents()
    {
        using var project = Container.Build(bind =>
        {
            // Both containers bind a place, only the project binds a colour. One lookup has to
            // stop at the child and the other go on to the parent.
            bind.Value("project", "place");
            bind.Value("red", "colour");
            bind.Single<Left>();
            bind.Single<Right>();
        });
        using var scene = project.CreateChild(bind => bind.Value("scene", "place"));
        Assert.Equal(("scene", "red"), (scene.Resolve<string>("place"), scene.Resolve<string>("colour")));
        Assert.Same(project.Resolve<Left>(), scene.Resolve<Left>());
        // A service gets the container that holds its binding as its home. Container itself needs
        // no binding to be injected.
        Assert.Same(project, project.Resolve<Left>().Home);
    }

    [Fact]
    public void Arguments_go_to_the_constructor_by_type_and_order()
    {
        using var container = Container.Build(bind =>
        {
            bind.Single<Left>();
            bind.Single<Right>();
            // The two strings fill from and to in the order given, the float finds length by its
            // type, and Left comes from the container.
            bind.Single<Route>().With("from", 3f, "to").AtOnce();
        });
        Assert.Equal("from 3 to True", container.Resolve<Route>().Text);
        // Create makes another Route with its own arguments, although Route is bound as a single
        // with others.
        Assert.Equal("a 1 b True", container.Create<Route>("a", 1f, "b").Text);
    }

    [Fact]
    public void A_container_takes_down_what_it_holds_but_not_what_it_made_for_others()
    {
        // No using here, as taking the container down is the step under test.
        var container = Container.Build(bind =>
        {
            bind.Single<Lamp>();
            bind.Value(new Lamp(), "lent");
        });
        // One lamp made by the container as a single, one bound as a value, one created on
        // request.
        Lamp[] lamps = [container.Resolve<Lamp>(), container.Resolve<Lamp>("lent"), container.Create<Lamp>()];
        Assert.All(lamps, static lamp => Assert.True(lamp.IsLit));
        container.Dispose();
        // A bound value is disposed with the container even though the test made it. The created
        // lamp belongs to whoever asked for it and stays lit.
        Assert.Equal([false, false, true], lamps.Select(static lamp => lamp.IsLit));
    }

    [Fact]
    public void What_nobody_provides_is_named()
    {
        using var container = Container.Build();
        // Inject fills an object that already exists. The message names class, field and missing
        // type, so renaming _right breaks this test.
        var failure = Assert.Throws<InvalidOperationException>(() => container.Inject(new Left()));
        Assert.Equal("Left._right needs Right, which nothing provides.", failure.Message);
    }

    [Fact]
    public void A_service_that_cannot_be_made_without_itself_is_named()
    {
        // Binding the circle must not throw, as this stands outside the expected failure. Only
        // resolving does.
        using var container = Container.Build(bind =>
        {
            bind.Single<Egg>();
            bind.Single<Hen>();
        });
        var failure = Assert.Throws<InvalidOperationException>(() => container.Resolve<Egg>());
        Assert.Equal("Egg needs itself to be made.", failure.Message);
    }

    private interface INamed
    {
        string Name { get; }
    }

    private sealed class First : INamed
    {
        public string Name => "first";
    }

    private sealed class Second : INamed
    {
        public string Name => "second";
    }

    private sealed class Lamp : IDisposable
    {
        public bool IsLit { get; private set; } = true;
        public void Dispose() => IsLit = false;
    }

    private sealed class Left
    {
        /// <summary>
        /// Filled after construction, which is why a circle through fields can be closed. The null!
        /// only quiets the compiler.
        /// </summary>
        [Inject] private readonly Right _right = null!;
        [Inject] private readonly Container _home = null!;
        public Right Right => _right;
        public Container Home => _home;
    }

    private sealed class Right
    {
        [Inject] private readonly Left _left = null!;
        public Left Left => _left;
    }

    /// <summary>
    /// Neither constructor can run before the other has finished, so no order of making the two
    /// works.
    /// </summary>
    private sealed class Egg(Hen hen)
    {
        public Hen Hen => hen;
    }

    private sealed class Hen(Egg egg)
    {
        public Egg Egg => egg;
    }

    private sealed class Route(string from, float length, string to, Left left)
    {
        public string Text => $"{from} {length} {to} {left != null}";
    }
}
