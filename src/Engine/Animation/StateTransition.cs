namespace Engine.Animation;

/// <summary>A way to another state, taken as soon as all its conditions hold.</summary>
/// <param name="From">Without any it begins in every state but the one that it leads to.</param>
public sealed record StateTransition(string[] From, string To, StateCondition[] Conditions);

/// <param name="Value">1 for a bool or trigger that is set.</param>
public readonly record struct StateCondition(string Parameter, ConditionKind Kind, float Value);

public enum ConditionKind { Is, IsNot, Above, Below }
