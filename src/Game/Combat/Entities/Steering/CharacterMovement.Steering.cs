using Talvik.Common.Maths;

namespace Talvik.Entities;

public sealed partial class CharacterMovement
{
    private const int SteerDirections = 64;

    /// <summary>The share of its weight with which the last direction pulls on, so that equally good ones do not alternate.</summary>
    private const float Momentum = 0.01f;

    private CombinedSteerBehaviour? _steerBehaviour;

    public WeightedDirection? LastSteer { get; private set; }

    private CombinedSteerBehaviour Steering => _steerBehaviour ??= new CombinedSteerBehaviour(Transform);

    public void AddSteeringBehaviour(SteerData steer) => Steering.AddSteer(steer);

    public TargetData GetSteeringBehaviourTargetData(Vector3 target) => Steering.GetTargetData(target);

    /// <summary>Walks one unit in the direction that suits the steers added since the last call.</summary>
    public void ApplyAccumulatedSteeringBehaviours()
    {
        bool steers = Steering.SteerCount > 0;
        if (steers && LastSteer is { } last)
            Steering.AddSteer(new SteerData(Transform.Position.ToVector2XZ() + last.Direction, last.Weight * Momentum));
        var desired = Steering.GetDesiredSteer(SteerDirections, averageSampleStride: 0, LastSteer);
        LastSteer = steers ? desired : null;
        Steering.Clear();
        NavigateTo(Transform.Position + desired.Direction.ToVector3XZ(), rotateToFaceDirection: false);
    }
}
