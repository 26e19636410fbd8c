using Engine.Diagnostics;
using Engine.Injection;
using Engine.Loop;

namespace Engine.Objects;

/// <summary>Leads objects and behaviours through their life, always in the same order.</summary>
internal static class Lifecycle
{
    /// <summary>For a behaviour that was added to an object which may run already.</summary>
    public static void Join(Behaviour behaviour)
    {
        if (behaviour.Object.Scene == null) return;
        Inject(behaviour);
        if (!behaviour.Object.ActiveInScene) return;
        Create(behaviour);
        TurnOn(behaviour);
    }

    /// <summary>Something at or above the object was switched: the whole tree follows, created first, then enabled.</summary>
    public static void Switch(SceneObject top, bool active)
    {
        if (active) Wake([top]);
        else Sleep(top);
    }

    /// <summary>Several trees at once: all are created before the first is enabled.</summary>
    public static void Wake(IEnumerable<SceneObject> tops)
    {
        var woken = new List<Behaviour>();
        foreach (var top in tops) Wake(top, woken);
        foreach (var behaviour in woken) Inject(behaviour);
        foreach (var behaviour in woken) Create(behaviour);
        foreach (var behaviour in woken) TurnOn(behaviour);
    }

    public static void SwitchBehaviour(Behaviour behaviour, bool on)
    {
        if (on) TurnOn(behaviour);
        else TurnOff(behaviour);
    }

    /// <summary>Fills the injected fields of everything in the tree, also of what is inactive.</summary>
    /// <param name="container">Another one than that of the scene.</param>
    public static void InjectAll(SceneObject top, Container? container = null)
    {
        foreach (var behaviour in top.Behaviours) Inject(behaviour, container);
        foreach (var child in top.Children) InjectAll(child, container);
    }

    public static void DestroyLater(SceneObject target)
    {
        if (target.IsDestroyed) return;
        if (target.Scene == null) DestroyNow(target);
        else GameLoop.Current.Behaviours.DestroyLater(target);
    }

    public static async Task DestroyAfter(SceneObject target, float seconds)
    {
        await Wait.Seconds(seconds);
        DestroyLater(target);
    }

    public static void DestroyNow(SceneObject target)
    {
        if (target.IsDestroyed) return;
        if (target.ActiveInScene) Sleep(target);
        target.Detach();
        End(target);
    }

    private static void Wake(SceneObject target, List<Behaviour> woken)
    {
        target.ActiveInScene = true;
        woken.AddRange(target.Behaviours);
        foreach (var child in target.Children)
            if (child.Active) Wake(child, woken);
    }

    private static void Sleep(SceneObject target)
    {
        target.ActiveInScene = false;
        ForEach(target.BehaviourSpan, static behaviour =>
        {
            if (behaviour.IsOn) TurnOff(behaviour);
        });
        ForEach(target.ChildSpan, static child =>
        {
            if (child.ActiveInScene) Sleep(child);
        });
    }

    /// <summary>
    /// Asked of everything that gets another parent, which most of it has behind it: so until it is needed it uses no memory.
    /// </summary>
    private static void Inject(Behaviour behaviour, Container? container = null)
    {
        if (behaviour.Stage < BehaviourStage.Injected) InjectNow(behaviour, container);
    }

    private static void InjectNow(Behaviour behaviour, Container? container)
    {
        behaviour.Stage = BehaviourStage.Injected;
        Guard(behaviour, b => (container ?? b.Object.Scene!.Container).Inject(b));
    }

    private static void Create(Behaviour behaviour)
    {
        if (behaviour.Stage >= BehaviourStage.Created || !behaviour.Object.ActiveInScene) return;
        behaviour.Stage = BehaviourStage.Created;
        Guard(behaviour, static b => b.OnCreated());
    }

    private static void TurnOn(Behaviour behaviour)
    {
        if (behaviour.IsOn || behaviour.IsDestroyed || !behaviour.Enabled || !behaviour.Object.ActiveInScene) return;
        behaviour.IsOn = true;
        behaviour.Transform.OnBehaviourSwitched();
        GameLoop.Current.Behaviours.Add(behaviour);
        Guard(behaviour, static b => b.OnEnabled());
    }

    private static void TurnOff(Behaviour behaviour)
    {
        behaviour.IsOn = false;
        behaviour.Transform.OnBehaviourSwitched();
        GameLoop.Current.Behaviours.Remove(behaviour);
        behaviour.StopRoutines();
        Guard(behaviour, static b => b.OnDisabled());
    }

    private static void End(SceneObject target)
    {
        target.IsDestroyed = true;
        ForEach(target.BehaviourSpan, End);
        ForEach(target.ChildSpan, End);
    }

    /// <summary>
    /// Those who are there now, whoever leaves or joins meanwhile. Fights destroy things all the time, so it uses no memory.
    /// </summary>
    private static void ForEach<T>(ReadOnlySpan<T> all, Action<T> call) where T : class
    {
        var walked = GameLoop.Walked;
        int first = walked.Count, end = first + all.Length;
        walked.AddRange(all);
        for (int i = first; i < end; i++) call((T)walked[i]);
        walked.RemoveRange(first, all.Length);
    }

    private static void End(Behaviour behaviour)
    {
        behaviour.IsDestroyed = true;
        if (behaviour.Stage >= BehaviourStage.Created) Guard(behaviour, static b => b.OnDestroyed());
        behaviour.EndLifetime();
    }

    /// <summary>A behaviour that fails is reported; the others live on.</summary>
    internal static void Guard<T>(T behaviour, Action<T> call) where T : Behaviour
    {
        try
        {
            call(behaviour);
        }
        catch (Exception exception)
        {
            Log.Exception(exception, behaviour);
        }
    }
}
