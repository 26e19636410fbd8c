/*
 * Exercises the helpers around scene objects: the component cache, the injecting pool and the
 * trigger observer. Each test builds its own GameFixture and, where time matters, advances it with
 * Frames before looking at the result. Bar is the component that the cache looks up and the pool
 * hands out.
 */
using Engine.Injection;
using Engine.Objects;
using Engine.Physics;
using Engine.Tests;
using R3;
using Talvik.Common.Objects;

namespace Game.Tests.Common;

public class ObjectsTests
{
    [Fact]
    public void An_entity_remembers_what_it_lacks_until_told_otherwise()
    {
        using var game = new GameFixture(bindings => bindings.Value("scene"));
        var hero = new SceneObject("hero", game.Scene);
        var cache = EntityComponentCache.CreateCache(hero);
        Assert.Same(cache, EntityComponentCache.CreateCache(cache));
        Assert.Null(cache.GetCachedComponent<Bar>());
        var bar = hero.Add<Bar>();
        // The earlier miss was remembered, so the component added since is not found until
        // SetComponentValue replaces the entry.
        Assert.Null(cache.GetCachedComponent<Bar>());
        cache.SetComponentValue(bar);
        Assert.Same(bar, cache.GetCachedComponent<Bar>());
    }

    [Fact]
    public void A_pool_serves_its_container_and_reuses_what_comes_back()
    {
        using var game = new GameFixture(bindings => bindings.Value("scene"));
        var template = new SceneObject("bar").Add<Bar>();
        // The scene and the pool bind different strings, so the value in a rented Bar tells which
        // container injected it.
        var pool = new InjectAwareObjectPool<Bar>(Container.Build(bindings => bindings.Value("pool")), template,
            new SceneObject("hud", game.Scene));
        using var shrinking = pool.StartShrinkTimer(TimeSpan.FromSeconds(10), 0, 1);

        var (first, second) = (pool.Rent(), pool.Rent());
        Assert.Equal(("pool", "hud/bar"), (first.Served, first.Object.ToString()));
        pool.Return(first);
        Assert.False(first.Object.Active);
        Assert.Same(first, pool.Rent());
        Assert.True(first.Object.Active);

        pool.Return(first);
        pool.Return(second);
        // 101 frames of 0.1 s make 10.1 s, just past the 10 s timer. Of the two idle instances one
        // must survive, and the first one returned is destroyed.
        game.Frames(101, 0.1f);
        Assert.Equal((1, true), (pool.Count, first.IsDestroyed));
        // Destroying an idle instance behind the pool's back must not lead to it being rented out
        // again.
        second.Object.DestroyNow();
        Assert.NotSame(second, pool.Rent());
    }

    [Fact]
    public void A_volume_tells_who_comes_and_goes_except_on_ignored_layers()
    {
        using var game = new GameFixture();
        var gate = new SceneObject("gate", game.Scene);
        gate.Add(new BoxCollider { IsTrigger = true });
        var seen = new List<string>();
        var collisions = gate.Add<CollisionsProvider>();
        collisions.OnCollision.Subscribe(contact => seen.Add($"{contact.Other.Name} {contact.Entered}"));
        // The mask has one bit per layer, so 1 << 5 ignores layer 5. The ghost sits on it and
        // leaves no entry, although it shares the gate's place.
        collisions.SetLayersToIgnore(new LayerMask(1 << 5));
        var hero = new SceneObject("hero", game.Scene);
        new SceneObject("ghost", game.Scene) { Layer = 5 }.Add<SphereCollider>();
        hero.Add<SphereCollider>();

        game.Frames(2);
        hero.Transform.Position = new Vector3(9, 0, 0);
        game.Frames(2);
        Assert.Equal(["hero True", "hero False"], seen);
    }

    private sealed class Bar : Behaviour
    {
        /// <summary>
        /// Filled by injection, never by the tests, so it identifies the container that served the
        /// instance.
        /// </summary>
        [Inject] private readonly string _served = "";
        public string Served => _served;
    }
}
