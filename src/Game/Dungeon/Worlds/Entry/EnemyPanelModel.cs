/*
 * Copies what a portrait shows out of a foe's config; with no foe, the icon is missing and the
 * name empty.
 */
using Engine.Ui;
using Talvik.Entities;
using Talvik.Roster;

namespace Talvik.Worlds;

/// <summary>A foe's portrait.</summary>
public sealed class EnemyPanelModel(EnemyConfig? enemy, bool showElementIcon)
{
    public Sprite? Icon = enemy?.Icon;
    public string Name = enemy?.Name ?? "";
    public ElementIconModel Element = new(enemy?.StatsConfig?.Type);
    public bool ShowElementIcon = showElementIcon;
    public Action? OnClicked;
}
