/*
 * Turns the names in an animation graph into indices once, so that a StateMachine can walk it by
 * number. The constructor fills both hash lookups first, then resolves follow-up states and
 * transitions through them, and an unknown name throws there. The current state and the parameter
 * values live in each StateMachine.
 */
namespace Engine.Animation;

/// <summary>
/// What an animated thing can do: states and the ways between them. It begins in the first state. Many machines share one.
/// </summary>
public sealed class StateGraph
{
    /// <summary>
    /// Way.From holds one bit per state in a ulong; a shift by 64 would wrap round to state 0.
    /// </summary>
    private const int MostStates = 64;

    private readonly Dictionary<int, int> _states = [], _parameters = [];

    public StateGraph(StateParameter[] parameters, AnimationState[] states, StateTransition[] transitions)
    {
        if (states.Length is 0 or > MostStates) throw new ArgumentException($"There must be 1 to {MostStates} states.");
        (Parameters, States) = (parameters, states);
        // Add throws if two hashes are equal. Names are found later only if Hash equals
        // NameHash.Of(name).
        for (int i = 0; i < states.Length; i++) _states.Add(states[i].Hash, i);
        for (int i = 0; i < parameters.Length; i++) _parameters.Add(NameHash.Of(parameters[i].Name), i);
        Nexts = [.. states.Select(state => state.Next == null ? -1 : NeedState(state.Next))];
        Ways = [.. transitions.Select(WayOf)];
    }

    public StateParameter[] Parameters { get; }
    public AnimationState[] States { get; }

    internal int[] Nexts { get; }
    /// <summary>
    /// Order counts: StateMachine takes the first open way.
    /// </summary>
    internal Way[] Ways { get; }

    /// <param name="From">One bit for every state.</param>
    internal readonly record struct Way(ulong From, int To, Test[] Tests);
    internal readonly record struct Test(int Parameter, ConditionKind Kind, float Value);

    /// <summary>-1 if there is none.</summary>
    internal int FindState(int hash) => _states.GetValueOrDefault(hash, -1);

    /// <summary>-1 if there is none.</summary>
    internal int FindParameter(int hash) => _parameters.GetValueOrDefault(hash, -1);

    private Way WayOf(StateTransition transition)
    {
        int to = NeedState(transition.To);
        // Without sources all bits but the target's are set: to = 2 clears only bit 2. Sources 0
        // and 3 give binary 1001.
        ulong from = transition.From.Length == 0
            ? ~(1ul << to)
            : transition.From.Aggregate(0ul, (all, name) => all | 1ul << NeedState(name));
        return new Way(from, to,
            [.. transition.Conditions.Select(condition => new Test(NeedParameter(condition.Parameter), condition.Kind, condition.Value))]);
    }

    private int NeedState(string name) =>
        FindState(NameHash.Of(name)) is >= 0 and var found ? found : throw new ArgumentException($"there is no state '{name}'");

    private int NeedParameter(string name) =>
        FindParameter(NameHash.Of(name)) is >= 0 and var found ? found : throw new ArgumentException($"there is no parameter '{name}'");
}
