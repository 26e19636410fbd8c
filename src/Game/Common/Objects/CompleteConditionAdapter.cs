using R3;

namespace Talvik.Common.Objects;

/// <summary>A condition that reports whether it is complete.</summary>
public interface ICompleteCondition
{
    Observable<bool> ConditionCompleteObservable { get; }
}

/// <summary>Wraps another object.</summary>
public interface IAdapter
{
    object GetAdapted();
}

/// <summary>Presents an object of the scene as a condition.</summary>
public sealed class CompleteConditionAdapter<T>(T pickupInteraction) : ICompleteCondition, IAdapter where T : class, ICompleteCondition
{
    public Observable<bool> ConditionCompleteObservable => pickupInteraction.ConditionCompleteObservable;

    public object GetAdapted() => pickupInteraction;
}
