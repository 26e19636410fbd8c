using Engine.Content;
using R3;
using Talvik.Roster;

namespace Talvik.Barks;

/// <summary>A hero is there and on their feet, or is so again.</summary>
public sealed class SpeakerAvailableTrigger : BaseTrigger
{
    [Authored(Required = true)] private CharacterConfig _character = null!;

    protected override Observable<Unit> InternalObserveTrigger() => Resolve<BarkService>().ObserveSpeakers()
        .Select(speakers => speakers.Any(speaker => speaker.Key.Id == _character.Id && speaker.Value.Alive))
        .DistinctUntilChanged().Where(static available => available).AsUnitObservable();
}
