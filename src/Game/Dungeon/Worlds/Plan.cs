namespace Talvik.Worlds;

/// <summary>What the squad is out for, and what it does for that just now.</summary>
public sealed record Plan(string Aim, string Quest);
