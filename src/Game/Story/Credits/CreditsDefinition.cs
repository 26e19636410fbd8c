using Engine.Content;
using Engine.Ui;

namespace Talvik.Credits;

/// <summary>Everybody who has a part in the game.</summary>
public sealed class CreditsDefinition : Asset
{
    public List<CreditsCompanyDefinition> Companies = [];
}

public sealed class CreditsCompanyDefinition
{
    public Sprite? Icon;
    public string Name = "";
    public List<CreditsDepartmentDefinition> Departments = [];
}

public sealed class CreditsDepartmentDefinition
{
    /// <summary>The heading, which may be empty.</summary>
    public string Name = "";

    /// <summary>The names of the people.</summary>
    public List<string> Entries = [];
}
