/*
 * Copies authored credits into models in one pass: building a company builds its departments, and
 * these build their entries.
 */
using Engine.Ui;

namespace Talvik.Credits;

public sealed class CreditsCompanyModel(CreditsCompanyDefinition definition)
{
    public readonly Sprite? Icon = definition.Icon;
    public readonly string Name = definition.Name;
    /// <summary>
    /// A new list in the authored order: adding or removing here leaves the definition's list
    /// alone.
    /// </summary>
    public readonly List<CreditsDepartmentModel> Departments =
        definition.Departments.ConvertAll(department => new CreditsDepartmentModel(department));
}

public sealed class CreditsDepartmentModel(CreditsDepartmentDefinition definition)
{
    public readonly string Name = definition.Name;
    public readonly List<CreditsEntryModel> Entries = definition.Entries.ConvertAll(name => new CreditsEntryModel(name));
}

public sealed record CreditsEntryModel(string Name);
