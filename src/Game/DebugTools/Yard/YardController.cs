/*
 * Turns clicks into choices and walks. A portrait or a hero hit in the world leads to Choose,
 * which moves the mark, the ring and the camera's target together; a press elsewhere sends the
 * chosen hero to the ground there.
 */
using Engine.Cameras;
using Engine.Content;
using Engine.Injection;
using Engine.Input;
using Engine.Loop;
using Engine.Objects;
using Engine.Ui;
using R3;

namespace Talvik.DebugTools.Yard;

/// <summary>The courtyard as a place to try things out: a click chooses a hero, another sends them across.</summary>
public sealed class YardController : Behaviour
{
    private const float Reach = 200;

    [Authored(Required = true)] private YardHero[] _heroes = [];
    [Authored(Required = true)] private SceneObject _ring = null!;
    [Authored(Required = true)] private VirtualCamera _rig = null!;

    [Inject] private readonly CameraSteps _cameras = null!;

    private InputAction _press = null!;

    public Stroller Chosen { get; private set; } = null!;

    protected override void OnStarted()
    {
        foreach (var entry in _heroes) Keep(entry.Portrait.Clicked.Subscribe(_ => Choose(entry)));
        // Chosen is null until this call, and PressWorld relies on it, so it comes before the
        // press is listened to. It needs at least one hero.
        Choose(_heroes[0]);
        _press = new InputAction("Send", ControlPaths.PointerButton) { Enabled = true };
        Keep(_press.Started.Subscribe(_ => PressWorld()));
        Keep(Disposable.Create(() => _press.Enabled = false));
    }

    private void Choose(YardHero entry)
    {
        Chosen = entry.Hero;
        foreach (var other in _heroes) other.Portrait.Image!.Chosen = other == entry;
        _ring.SetParent(Chosen.Object, keepWorld: false);
        _rig.Targets[0].Place = Chosen.Transform;
    }

    private void PressWorld()
    {
        // A press that the interface holds must not also send a hero across the yard.
        if (GameUi.Current.HoldsPress || _cameras.Main is not { } camera) return;
        var ray = camera.View.ToRay(GameInput.Current.PointerPosition);
        // If no hero is hit, the ray is followed down to height 0: from height 10 with a Y
        // direction of -0.5 it runs 20 lengths. A level or rising ray is ignored, as it would not
        // meet the ground ahead.
        if (GameLoop.Current.Contacts.Cast(ray.From, ray.Direction, Reach, out var hit) && Array.Find(_heroes, entry => entry.Hero.Object == hit.Collider.Object) is { } met)
            Choose(met);
        else if (ray.Direction.Y < 0) Chosen.GoTo(ray.From - ray.Direction * (ray.From.Y / ray.Direction.Y));
    }
}
