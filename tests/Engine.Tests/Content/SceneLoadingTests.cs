/*
 * Loads and unloads scenes from content inside a running game and checks what can be seen at which
 * frame. Content puts the scene template in place, Load or Unload returns a task, and the tests
 * step frames until that task is done. The nested Greeting, Witness and Slow are named in the JSON
 * and make injection, references and waiting visible.
 */
using Engine.Content;
using Engine.Injection;
using Engine.Objects;
using Engine.Scenes;

namespace Engine.Tests.Content;

public sealed class SceneLoadingTests : IDisposable
{
    private readonly ContentFolder _folder = new();
    /// <summary>
    /// Binds the text "parent" under the name "who" in the game's own container, where Greeting
    /// finds it while it sets up the loaded scene.
    /// </summary>
    private readonly GameFixture _game = new(bind => bind.Value("parent", "who"));

    public void Dispose()
    {
        _game.Dispose();
        _folder.Dispose();
    }

    [Fact]
    public void A_scene_appears_when_its_container_stands_and_all_is_prepared()
    {
        Content("""
            { "SceneTemplate": {
                "installers": [ { "Greeting": { "text": "hello" } } ],
                "/first": { "Witness": { "other": "../second" } },
                "/second": { "Witness": { }, "/below": { "active": false, "Slow": { } } } } }
            """);
        // Slow sits on an inactive object and still holds the load back: its Prepare returns a
        // task that ends only with SetResult below. Until then the scene must not show up in All,
        // however many frames pass.
        var loading = _game.Loop.Scenes.Load("scene", _game.Scene.Container);
        Assert.False(loading.IsCompleted);
        _game.Frames(3);
        Assert.Single(_game.Loop.Scenes.All);

        Slow.Ready.SetResult();
        _game.Frames(2);

        Assert.True(loading.IsCompletedSuccessfully);
        var scene = _game.Loop.Scenes.Find("scene")!;
        Assert.Equal([_game.Scene, scene], _game.Loop.Scenes.All);
        Assert.Equal(["first", "second"], scene.Roots.Select(root => root.Name));
        var (first, second) = (scene.Roots[0].Get<Witness>()!, scene.Roots[1].Get<Witness>()!);
        // "parent" comes from the game's container and "hello" from the scene's file, so the
        // sentence proves that the installer had both before Witness was injected.
        Assert.Equal("parent says hello", first.Heard);
        Assert.Same(second, first.Other);
        Assert.True(first.SawOthers);
    }

    [Fact]
    public void Unloading_ends_everything_in_the_scene()
    {
        Content("""{ "SceneTemplate": { "/only": { } } }""");
        _ = _game.Loop.Scenes.Load("scene", _game.Scene.Container);
        _game.Frames(2);
        var scene = _game.Loop.Scenes.Find("scene")!;
        var only = scene.Find("only")!;

        var unloading = _game.Loop.Scenes.Unload(scene);
        // Unload only begins the work. The object lives on until frames have run.
        Assert.False(only.IsDestroyed);
        _game.Frames(2);

        Assert.True(unloading.IsCompletedSuccessfully);
        Assert.True(only.IsDestroyed);
        Assert.Equal([_game.Scene], _game.Loop.Scenes.All);
    }

    [Fact]
    public void A_lasting_scene_never_becomes_the_active_one()
    {
        // With the game's scene gone, only the lasting one remains, and Active must be null rather
        // than fall back to it.
        var scenes = _game.Loop.Scenes;
        scenes.CreateLasting("services", Container.Build());
        scenes.UnloadNow(_game.Scene);
        Assert.Null(scenes.Active);
        var place = scenes.Create("place", Container.Build());
        Assert.Same(place, scenes.Active);
    }

    [Fact]
    public async Task A_missing_scene_fails_the_load() =>
        await Assert.ThrowsAsync<KeyNotFoundException>(() => _game.Loop.Scenes.Load("nowhere", _game.Scene.Container));

    /// <summary>
    /// Has to run before Load, which looks the name up in this content.
    /// </summary>
    private void Content(string scene) => _game.Loop.Scenes.Content = _folder.With("scene", scene).Load();

    public sealed class Greeting : IInstaller
    {
        [Authored] private string _text = "";
        [Inject("who")] private string _who = "";

        public void Install(Bindings bind) => bind.Value($"{_who} says {_text}", "greeting");
    }

    public sealed class Witness : Behaviour
    {
        [Authored] private Witness? _other;
        [Inject("greeting")] private string _heard = "";

        public Witness? Other => _other;
        public string Heard => _heard;
        public bool SawOthers { get; private set; }

        /// <summary>
        /// Asks all roots at the moment of creation, so it is true only if every root is already
        /// active by then.
        /// </summary>
        protected override void OnCreated() => SawOthers = Object.Scene!.Roots.All(root => root.ActiveInScene);
    }

    public sealed class Slow : Behaviour, IPrepared
    {
        /// <summary>
        /// Static, so that a test can reach it without the instance. It can be completed only once
        /// per process: a second SetResult would throw.
        /// </summary>
        public static readonly TaskCompletionSource Ready = new();

        public Task Prepare() => Ready.Task;
    }
}
