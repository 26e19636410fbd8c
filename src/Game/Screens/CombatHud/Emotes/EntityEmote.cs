using Engine.Content;
using Engine.Figures;
using Engine.Objects;

namespace Talvik.Screens.CombatHud;

/// <summary>Lets a character show emotes, for authored sequences.</summary>
public sealed class EntityEmote : Behaviour
{
    /// <summary>What hops. Left out, it is the character's animated body.</summary>
    [Authored] private Transform? _moveTransform;
    [Authored(Required = true)] private Template _emoteTemplate = null!;

    /// <summary>Where emotes appear. Left out, it is the character's position.</summary>
    [Authored] private Transform? _spawnTransform;

    /// <returns>Whether an emote object was made, and the seconds for which the character is busy with it.</returns>
    public (bool Started, float Duration) TriggerEmote(string emoteName)
    {
        var at = _spawnTransform ?? Transform;
        return _emoteTemplate.Root.Copy(at.Position, at.Rotation).Get<Emote>() is { } emote
            ? (true, emote.TriggerEmote(emoteName, _moveTransform))
            : (false, 0);
    }

    protected override void OnStarted() => _moveTransform ??= Object.GetBelow<Animator>()?.Transform ?? Transform;
}
