using Engine.Content;
using Engine.Ui;

namespace Talvik.Roster;

/// <summary>The icons of the roles.</summary>
public sealed class CharacterRoleVisuals : Asset
{
    [Authored] private List<RoleVisuals> _roleVisuals = [];

    /// <summary>An entry without icon for a role that is not listed.</summary>
    public RoleVisuals GetVisuals(CharacterRole role) => _roleVisuals.Find(visuals => visuals.Role == role);
}

public struct RoleVisuals
{
    public CharacterRole Role;
    public Sprite? Icon;
}
