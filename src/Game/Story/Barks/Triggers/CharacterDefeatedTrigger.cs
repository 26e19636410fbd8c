using Engine.Content;
using R3;
using Talvik.Roster;

namespace Talvik.Barks;

/// <summary>A hero falls.</summary>
public sealed class CharacterDefeatedTrigger : BaseTrigger
{
    /// <summary>The hero who must fall; any if left out.</summary>
    [Authored] private CharacterConfig? _optionalCharacter;

    protected override Observable<Unit> InternalObserveTrigger() => ObserveFalls(_optionalCharacter);
}
