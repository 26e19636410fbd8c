/*
 * Checks two helpers around scene objects: a cache of an entity's components and a pool that fills
 * its instances from a container. Both tests use the small Bar behaviour, whose injected string
 * tells which container served it. The fixture binds "scene" and the pool's own container binds
 * "pool", so the two can be told apart.
 */
using Engine.Injection;
using Engine.Objects;
using Engine.Tests;
using Talvik.Common.Objects;

namespace Game.Tests.Core;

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
        // The failed lookup above was remembered, so the new component stays unseen until
        // SetComponentValue hands it over.
        Assert.Null(cache.GetCachedComponent<Bar>());
        cache.SetComponentValue(bar);
        Assert.Same(bar, cache.GetCachedComponent<Bar>());
    }

    [Fact]
    public void A_pool_serves_its_container_and_reuses_what_comes_back()
    {
        using var game = new GameFixture(bindings => bindings.Value("scene"));
        var template = new SceneObject("bar").Add<Bar>();
        var pool = new InjectAwareObjectPool<Bar>(Container.Build(bindings => bindings.Value("pool")), template, new SceneObject("hud", game.Scene));
        // Checks every 10 seconds and leaves one instance. The 101 frames below make 10.1 seconds,
        // enough for one check, which destroys the instance that was returned first.
        using var shrinking = pool.StartShrinkTimer(TimeSpan.FromSeconds(10), 0, 1);

        var (first, second) = (pool.Rent(), pool.Rent());
        Assert.Equal(("pool", "hud/bar"), (first.Served, first.Object.ToString()));
        pool.Return(first);
        Assert.False(first.Object.Active);
        Assert.Same(first, pool.Rent());
        Assert.True(first.Object.Active);

        pool.Return(first);
        pool.Return(second);
        game.Frames(101, 0.1f);
        Assert.Equal((1, true), (pool.Count, first.IsDestroyed));
        // The instance left in the pool is destroyed behind its back. Rent must notice this and
        // give out another one.
        second.Object.DestroyNow();
        Assert.NotSame(second, pool.Rent());
    }

    private sealed class Bar : Behaviour
    {
        [Inject] private readonly string _served = "";
        public string Served => _served;
    }
}
