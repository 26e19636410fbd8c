using R3;

namespace Talvik.Common.Objects;

/// <summary>Something that is complete at some time.</summary>
public interface ICompleteCondition
{
    Observable<bool> ConditionCompleteObservable { get; }
}

/// <summary>Stands for another object.</summary>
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
