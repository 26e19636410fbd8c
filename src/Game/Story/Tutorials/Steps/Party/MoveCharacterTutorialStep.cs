/*
 * Waits for the party from the party service, then places those members that have an entry in the
 * list and completes. Members without an entry stay where they are, and the step completes even if
 * nobody matched.
 */
using Engine.Content;
using R3;
using Talvik.Parties;
using Talvik.Roster;

namespace Talvik.Tutorials;

/// <summary>Puts heroes at positions in the room. With none listed it never ends.</summary>
public sealed class MoveCharacterTutorialStep : AbstractTutorialStepObjective
{
    [Authored(Required = true)] private List<CharacterPosition> _characters = [];

    public override void Initialize()
    {
        base.Initialize();
        Keep(Container.Resolve<IPartyService>().ObservePlayerPartyMembers.Where(_ => _characters.Count > 0).Subscribe(members =>
        {
            foreach (var member in members)
            {
                // The first entry for a hero counts; a second one for the same hero is ignored.
                if (_characters.Find(entry => entry.Character == member.Config) is not { } entry) continue;
                member.Movement.WarpTo(entry.Position);
                member.Transform.Position = entry.Position;
            }
            Complete();
        }));
    }

    public sealed class CharacterPosition
    {
        [Authored(Required = true)] public CharacterConfig Character = null!;
        public Vector3 Position;
    }
}
