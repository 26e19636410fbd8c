using System.Runtime.InteropServices;
using Engine.Diagnostics;

namespace Engine.Physics;

/// <summary>All colliders of the game: says once a frame who entered and who left a trigger volume, and answers rays.</summary>
public sealed class ContactWorld
{
    public const int AllLayers = -1;

    private static readonly Comparison<Contact> ByAge = (a, b) => a.Key.CompareTo(b.Key);
    private static readonly Comparison<RayHit> ByDistance = (a, b) => a.Distance.CompareTo(b.Distance);

    private readonly List<Collider> _colliders = [];
    private readonly List<Body> _bodies = [];
    private List<Contact> _contacts = [], _before = [];
    private int _entries;

    internal void Add(Collider collider)
    {
        collider.Entry = ++_entries;
        _colliders.Add(collider);
    }

    internal void Remove(Collider collider) => _colliders.Remove(collider);

    /// <summary>Finds all contacts and tells the listeners what changed, those who left first.</summary>
    public void Step()
    {
        (_contacts, _before) = (_before, _contacts);
        _contacts.Clear();
        MeasureAll();
        CompareAll(CollectionsMarshal.AsSpan(_bodies));
        _contacts.Sort(ByAge);
        TellDifference(_before, _contacts, entered: false);
        TellDifference(_contacts, _before, entered: true);
    }

    /// <summary>Fills the list with everything on the way, nearest first. Bodies around the starting point are not hit.</summary>
    public void CastAll(Vector3 from, Vector3 direction, float length, List<RayHit> hits, int layers = AllLayers, bool withTriggers = false)
    {
        hits.Clear();
        direction = Vector3.Normalize(direction);
        foreach (var collider in _colliders)
            if (IsWanted(collider, layers, withTriggers) && Ray.Hits(collider, from, direction, length, out var hit)) hits.Add(hit);
        hits.Sort(ByDistance);
    }

    /// <summary>The nearest hit.</summary>
    public bool Cast(Vector3 from, Vector3 direction, float length, out RayHit nearest, int layers = AllLayers, bool withTriggers = false)
    {
        nearest = default;
        direction = Vector3.Normalize(direction);
        foreach (var collider in _colliders)
        {
            if (!IsWanted(collider, layers, withTriggers) || !Ray.Hits(collider, from, direction, length, out var hit)) continue;
            (nearest, length) = (hit, hit.Distance);
        }
        return nearest.Collider != null;
    }

    /// <summary>Fills the list with everything that touches the ball.</summary>
    public void Overlap(Vector3 center, float radius, List<Collider> touched, int layers = AllLayers, bool withTriggers = false)
    {
        touched.Clear();
        foreach (var collider in _colliders)
            if (IsWanted(collider, layers, withTriggers) && collider.Measure().Distance(center) <= radius) touched.Add(collider);
    }

    private static bool IsWanted(Collider collider, int layers, bool withTriggers) =>
        (layers & (1 << collider.Object.Layer)) != 0 && (withTriggers || !collider.IsTrigger) && collider.TakesPart;

    /// <summary>Sorted from left to right, so that each is compared only with those beside it. They are nearly sorted from the last frame.</summary>
    private void MeasureAll()
    {
        _bodies.Clear();
        for (int i = 0; i < _colliders.Count; i++)
        {
            var collider = _colliders[i];
            var body = new Body(collider, collider.Measure());
            var sorted = CollectionsMarshal.AsSpan(_bodies); // spares copies
            int place = i;
            while (place > 0 && sorted[place - 1].Low > body.Low) place--;
            _bodies.Insert(place, body);
            if (place == i) continue;
            _colliders.RemoveAt(i);
            _colliders.Insert(place, collider);
        }
    }

    /// <summary>Bodies that are no triggers have nothing to tell one another: only what is beside a trigger counts.</summary>
    private void CompareAll(ReadOnlySpan<Body> bodies)
    {
        float widest = 0;
        foreach (ref readonly var body in bodies) widest = Math.Max(widest, body.High - body.Low);
        for (int i = 0; i < bodies.Length; i++)
        {
            ref readonly var trigger = ref bodies[i];
            if (!trigger.Collider.IsTrigger) continue;
            for (int j = i + 1; j < bodies.Length && bodies[j].Low <= trigger.High; j++) Compare(trigger, bodies[j]);
            for (int j = i - 1; j >= 0 && trigger.Low - bodies[j].Low <= widest; j--)
                if (!bodies[j].Collider.IsTrigger) Compare(bodies[j], trigger); // triggers have done so from their side
        }
    }

    private void Compare(in Body one, in Body other)
    {
        if (one.Collider.Object == other.Collider.Object || !one.Collider.TakesPart || !other.Collider.TakesPart) return;
        var gap = Vector3.Abs(one.Shape.Middle - other.Shape.Middle) - one.Shape.Reach - other.Shape.Reach;
        if (gap.X > 0 || gap.Y > 0 || gap.Z > 0 || !one.Shape.Touches(other.Shape)) return;
        _contacts.Add(one.Collider.Entry < other.Collider.Entry ? new Contact(one.Collider, other.Collider) : new Contact(other.Collider, one.Collider));
    }

    /// <summary>Walks through both lists side by side and tells of the contacts that only the first one has.</summary>
    private static void TellDifference(List<Contact> contacts, List<Contact> others, bool entered)
    {
        int place = 0;
        for (int i = 0; i < contacts.Count; i++)
        {
            var contact = contacts[i];
            while (place < others.Count && others[place].Key < contact.Key) place++;
            if (place < others.Count && others[place].Key == contact.Key) continue;
            Tell(contact.Older, contact.Newer, entered);
            Tell(contact.Newer, contact.Older, entered);
        }
    }

    private static void Tell(Collider volume, Collider other, bool entered)
    {
        if (!volume.IsTrigger) return;
        var behaviours = volume.Object.Behaviours;
        for (int i = 0; i < behaviours.Count; i++)
        {
            if (volume.IsDestroyed || other.IsDestroyed) return; // perhaps by the listener before
            if (behaviours[i] is not IContactListener listener || !behaviours[i].Runs) continue;
            try
            {
                if (entered) listener.OnEntered(other);
                else listener.OnLeft(other);
            }
            catch (Exception exception)
            {
                Log.Exception(exception, behaviours[i]);
            }
        }
    }

    private readonly record struct Body(Collider Collider, Shape Shape)
    {
        public float Low { get; } = Shape.Middle.X - Shape.Reach.X;
        public float High { get; } = Shape.Middle.X + Shape.Reach.X;
    }

    private readonly struct Contact(Collider older, Collider newer)
    {
        public readonly Collider Older = older, Newer = newer;
        public readonly ulong Key = ((ulong)older.Entry << 32) | (uint)newer.Entry;
    }
}
