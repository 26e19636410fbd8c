using System.Runtime.InteropServices;
using Engine.Diagnostics;
using Engine.Objects;

namespace Engine.Physics;

/// <summary>All colliders of the game: says once a frame who entered and who left a trigger volume, and answers rays.</summary>
public sealed class ContactWorld
{
    private const int AllLayers = -1;

    private static readonly Comparison<Contact> ByAge = (a, b) => a.Key.CompareTo(b.Key);
    private static readonly Comparison<RayHit> ByDistance = (a, b) => a.Distance.CompareTo(b.Distance);

    private readonly List<Collider> _colliders = [];
    private readonly List<Bounds> _bounds = [];
    private List<Contact> _contacts = [], _before = [];
    private int _entries;

    internal void Add(Collider collider)
    {
        collider.Entry = ++_entries;
        _colliders.Add(collider);
    }

    internal void Remove(Collider collider) => _colliders.StrikeOff(collider);

    /// <summary>Finds all contacts and tells the listeners what changed, those who left first.</summary>
    public void Step()
    {
        (_contacts, _before) = (_before, _contacts);
        _contacts.Clear();
        MeasureAll();
        CompareAll(CollectionsMarshal.AsSpan(_bounds));
        _contacts.Sort(ByAge);
        TellDifference(_before, _contacts, entered: false);
        TellDifference(_contacts, _before, entered: true);
    }

    /// <summary>Fills the list with everything on the way, nearest first. Bodies around the starting point are not hit.</summary>
    public void CastAll(Vector3 from, Vector3 direction, float length, List<RayHit> hits, int layers = AllLayers)
    {
        hits.Clear();
        direction = Vector3.Normalize(direction);
        foreach (var collider in _colliders)
            if (IsWanted(collider, layers) && Ray.Hits(collider, from, direction, length, out var hit)) hits.Add(hit);
        hits.Sort(ByDistance);
    }

    /// <summary>The nearest hit.</summary>
    public bool Cast(Vector3 from, Vector3 direction, float length, out RayHit nearest, int layers = AllLayers)
    {
        nearest = default;
        direction = Vector3.Normalize(direction);
        foreach (var collider in _colliders)
        {
            if (!IsWanted(collider, layers) || !Ray.Hits(collider, from, direction, length, out var hit)) continue;
            (nearest, length) = (hit, hit.Distance);
        }
        return nearest.Collider != null;
    }

    /// <summary>Fills the list with everything that touches the ball.</summary>
    public void Overlap(Vector3 center, float radius, List<Collider> touched)
    {
        touched.Clear();
        foreach (var collider in _colliders)
            if (IsWanted(collider, AllLayers) && collider.Measure().Distance(center) <= radius) touched.Add(collider);
    }

    private static bool IsWanted(Collider collider, int layers) =>
        (layers & (1 << collider.Object.Layer)) != 0 && !collider.IsTrigger && collider.TakesPart;

    /// <summary>
    /// Sorts colliders and their bounds alike from left to right, so that each is compared only with those beside it.
    /// They are nearly sorted from the last frame.
    /// </summary>
    private void MeasureAll()
    {
        CollectionsMarshal.SetCount(_bounds, _colliders.Count);
        var colliders = CollectionsMarshal.AsSpan(_colliders);
        var all = CollectionsMarshal.AsSpan(_bounds);
        for (int i = 0; i < colliders.Length; i++)
        {
            var collider = colliders[i];
            var shape = collider.Measured = collider.Measure();
            var bounds = new Bounds(shape.Middle - shape.Reach, shape.Middle + shape.Reach, collider.IsTrigger);
            int place = i;
            for (; place > 0 && all[place - 1].Low.X > bounds.Low.X; place--)
                (all[place], colliders[place]) = (all[place - 1], colliders[place - 1]);
            (all[place], colliders[place]) = (bounds, collider);
        }
    }

    /// <summary>Bodies that are no triggers have nothing to tell one another: only what is beside a trigger counts.</summary>
    private void CompareAll(ReadOnlySpan<Bounds> all)
    {
        float widest = 0;
        foreach (ref readonly var bounds in all) widest = Math.Max(widest, bounds.High.X - bounds.Low.X);
        for (int i = 0; i < all.Length; i++)
        {
            var trigger = all[i];
            if (!trigger.IsTrigger) continue;
            for (int j = i + 1; j < all.Length && all[j].Low.X <= trigger.High.X; j++)
                if (all[j].Meets(trigger)) Compare(_colliders[i], _colliders[j]);
            for (int j = i - 1; j >= 0 && trigger.Low.X - all[j].Low.X <= widest; j--)
                if (!all[j].IsTrigger && all[j].Meets(trigger)) Compare(_colliders[j], _colliders[i]); // triggers have had their turn
        }
    }

    private void Compare(Collider one, Collider other)
    {
        if (one.Object == other.Object || !one.TakesPart || !other.TakesPart || !one.Measured.Touches(other.Measured)) return;
        _contacts.Add(one.Entry < other.Entry ? new Contact(one, other) : new Contact(other, one));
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

    /// <summary>The upright box around a collider.</summary>
    private readonly record struct Bounds(Vector3 Low, Vector3 High, bool IsTrigger)
    {
        public bool Meets(in Bounds other) => Vector3.LessThanOrEqualAll(Vector3.Max(Low, other.Low), Vector3.Min(High, other.High));
    }

    private readonly struct Contact(Collider older, Collider newer)
    {
        public readonly Collider Older = older, Newer = newer;
        public readonly ulong Key = ((ulong)older.Entry << 32) | (uint)newer.Entry;
    }
}
