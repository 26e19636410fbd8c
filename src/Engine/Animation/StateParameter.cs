namespace Engine.Animation;

/// <summary>A value that steers the way from state to state. A trigger is a bool that is used up by the way that it opens.</summary>
public sealed record StateParameter(string Name, ParameterKind Kind);

public enum ParameterKind { Float, Int, Bool, Trigger }
