using Engine.Content;

namespace Talvik.Entities;

/// <summary>A mark on fighters, by which others find or spare them. Its name is all there is to it.</summary>
public sealed class EntityTag : Asset;
