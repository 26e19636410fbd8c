namespace Talvik.Worlds;

/// <summary>What the squad is out for, and where.</summary>
public sealed record Plan(string Aim, string Quest);
