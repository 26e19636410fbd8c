using Engine.Content;

namespace Talvik.StatusEffects;

// STAND-IN: a combo as the status effects define it
public sealed class StatusEffectCombo : Asset;
