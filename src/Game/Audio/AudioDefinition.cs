using Engine.Content;

namespace Talvik.Audio;

// STAND-IN: the sound with its clips and the way it is played
public sealed class AudioDefinition : Asset;
