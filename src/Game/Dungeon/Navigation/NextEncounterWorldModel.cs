using Engine.Ui;
using Engine.Values;

namespace Talvik.Navigation;

/// <summary>The marker over a door: what kind of room lies behind it, and how strong it is.</summary>
public sealed record NextEncounterWorldModel(Sprite? Icon, Colour FrameColor, int? PowerLevel, int SquadPowerLevel, bool Locked);
