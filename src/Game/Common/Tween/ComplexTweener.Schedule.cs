/*
 * Works out when each part starts, before anything plays. BuildTweenSchedule has the parts sorted
 * into those that wait for nothing and those that wait for a named one, then walks outwards from
 * the free ones, handing each start or end time on to the parts that wait for it. A part that the
 * walk doesn't reach gets no time and isn't played. An empty sequence, or one without a free part,
 * returns false with an empty list.
 */
using System.Runtime.InteropServices;
using Talvik.Common.Text;

namespace Talvik.Common.Tween;

/// <summary>Turns the dependencies of the parts into times. What is authored wrongly is reported, and the rest plays.</summary>
public sealed partial class ComplexTweener
{
    /// <returns>Whether there is anything to play.</returns>
    public bool BuildTweenSchedule(out List<TimeScheduleTweenIndex> schedules, Action<Issue>? onIssue = null)
    {
        schedules = [];
        if (_tweens.Count == 0)
        {
            onIssue?.Invoke(new Issue(Severity.Info, "Sequence is empty"));
            return false;
        }
        BuildDependencies(out var dependencies, out var nonDependantTweens, onIssue);
        if (nonDependantTweens.Count == 0)
        {
            onIssue?.Invoke(new Issue(Severity.Error, "No non-dependant tweens have been found, so tween sequence cannot run"));
            return false;
        }
        schedules = BuildSchedulesFromDependencies(nonDependantTweens, dependencies, onIssue);
        // Falls short for parts in a closed ring, say A after B and B after A, for those dropped
        // with a dependency warning, and for whatever waits for them.
        if (schedules.Count < _tweens.Count)
            onIssue?.Invoke(new Issue(Severity.Error, "Some tweens weren't scheduled, likely because of isolated circular dependencies"));
        return true;
    }

    /// <summary>The first one with a name owns it.</summary>
    private Dictionary<string, int> BuildNameToIndex(Action<Issue>? onIssue)
    {
        var owners = new Dictionary<string, int>();
        for (int i = 0; i < _tweens.Count; i++)
        {
            string name = _tweens[i].Name;
            // A repeated name leaves the first owner in place; the later part can still play, but
            // nobody can wait for it.
            if (string.IsNullOrEmpty(name) || owners.TryAdd(name, i)) continue;
            onIssue?.Invoke(
                new Issue(Severity.Warning, $"Ignoring tween name {name} at index {i} because it's repeated at index {owners[name]}"));
        }
        return owners;
    }

    /// <param name="dependencies">Who waits for the part at an index.</param>
    private void BuildDependencies(out Dictionary<int, List<int>> dependencies, out List<int> nonDependantTweens, Action<Issue>? onIssue)
    {
        var owners = BuildNameToIndex(onIssue);
        dependencies = [];
        nonDependantTweens = [];
        for (int i = 0; i < _tweens.Count; i++)
        {
            var tween = _tweens[i];
            string awaited = tween.SequenceDependencyName;
            // None wins over a name that is filled in. A part that ends in a warning below joins
            // neither list.
            if (tween.SequenceDependencyType == SequenceDependencyType.None) nonDependantTweens.Add(i);
            else if (string.IsNullOrEmpty(awaited))
                onIssue?.Invoke(new Issue(Severity.Warning, $"Ignoring empty dependency name at index {i} ({tween.Name})"));
            else if (!owners.TryGetValue(awaited, out int owner))
                onIssue?.Invoke(new Issue(Severity.Warning,
                    $"Ignoring dependency with name {awaited} at index {i} ({tween.Name}) because no other tween had this name"));
            else (CollectionsMarshal.GetValueRefOrAddDefault(dependencies, owner, out _) ??= []).Add(i);
        }
    }

    private List<TimeScheduleTweenIndex> BuildSchedulesFromDependencies(List<int> nonDependantTweens,
        Dictionary<int, List<int>> dependencies, Action<Issue>? onIssue)
    {
        var schedules = new List<TimeScheduleTweenIndex>();
        var taken = new HashSet<int>();
        // Free parts count from 0. The walk goes breadth first, so the result is not sorted by
        // time.
        var waiting = new Queue<TimeScheduleTweenIndex>(nonDependantTweens.Select(static index => new TimeScheduleTweenIndex(index, 0)));
        while (waiting.TryDequeue(out var next))
        {
            if (taken.Add(next.Index)) BuildNextSchedule(next, dependencies, schedules, waiting);
            else onIssue?.Invoke(new Issue(Severity.Error, $"Circular dependency detected! Ignoring tween with index {next.Index}"));
        }
        return schedules;
    }

    private void BuildNextSchedule(TimeScheduleTweenIndex next, Dictionary<int, List<int>> dependencies,
        List<TimeScheduleTweenIndex> schedules, Queue<TimeScheduleTweenIndex> waiting)
    {
        var parameters = _tweens[next.Index].Parameters;
        // A negative delay pulls a part forward, but not before the run begins: 2 - 0.5 gives 1.5,
        // while 0 - 0.5 gives 0. Dependants build on the clamped time.
        float start = MathF.Max(0, next.StartTime + parameters.Delay);
        schedules.Add(next with { StartTime = start });
        foreach (int dependant in dependencies.GetValueOrDefault(next.Index, []))
        {
            // After a start of 1 and a duration of 2, an OnStart part is queued at 1 and an OnEnd
            // part at 3; its own delay is added at its turn. Just one pass counts, so even an
            // endless part can be waited for.
            waiting.Enqueue(new TimeScheduleTweenIndex(dependant, _tweens[dependant].SequenceDependencyType switch
            {
                SequenceDependencyType.OnStart => start,
                SequenceDependencyType.OnEnd => start + parameters.Duration,
                var unknown => throw new IndexOutOfRangeException(unknown.ToString()),
            }));
        }
    }
}
