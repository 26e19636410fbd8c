using Engine.Content;
using Engine.Sound;

namespace Talvik.Audio;

/// <summary>The game's music and ambience. Lists are played from the first to the last clip, and then again.</summary>
public sealed class GameAudioDefinition : Asset
{
    /// <summary>Music that plays outside of runs.</summary>
    public List<AudioClip> DefaultMusicList = [];
    public AudioClip? DefaultAmbience;

    public List<AudioClip> NormalCombatMusic = [];

    /// <summary>Music for rooms with a boss.</summary>
    public List<AudioClip> BossCombatMusic = [];
    public AudioClip? CombatAmbience;

    /// <summary>Played once when a run is cleared.</summary>
    public AudioClip? VictoryMusic;
}
