using Engine.Ui;
using Talvik.Entities;

namespace Talvik.Chests;

/// <summary>One of several things of which a chest lets the player have a single one.</summary>
/// <param name="Deed">What it does, so that nobody has to guess.</param>
/// <param name="Time">When, or for how long.</param>
/// <param name="IsCharge">It makes something ready for the next fight.</param>
/// <param name="Helped">To whom it flies. None stands for the summon.</param>
/// <param name="Help">Called once for each of them.</param>
public sealed record Find(
    string Name, string Deed, string Time, Sprite? Icon, bool IsCharge, IReadOnlyList<Character?> Helped, Action<Character?> Help);
