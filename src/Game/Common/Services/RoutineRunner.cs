using System.Collections;
using Engine.Objects;

namespace Talvik.Common.Services;

/// <summary>Runs routines for services, which have no object of their own. It outlives changes of scene.</summary>
public sealed class RoutineRunner : Behaviour
{
    public void StartRoutine(IEnumerator steps) => Run(steps);
}
