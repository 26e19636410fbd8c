using R3;
using Talvik.Config;
using Talvik.DebugTools.Menu;

namespace Talvik.DebugTools.Pages;

/// <summary>A page of the debug menu, with short ways to add its rows. Each of them returns the new row's id.</summary>
public abstract class DebugPage(string panelName) : IDebugSubmenu
{
    private readonly CompositeDisposable _disposables = [];

    public string PanelName => panelName;
    protected DebugMenu Menu { get; private set; } = null!;
    protected int PanelId { get; private set; }

    public void CreateLayout(DebugMenu debugMenu, int panelId)
    {
        (Menu, PanelId) = (debugMenu, panelId);
        AddRows();
    }

    public void Destroy() => _disposables.Clear();

    protected abstract void AddRows();

    protected void Follow<T>(Observable<T> stream, Action<T> show) => _disposables.Add(stream.Subscribe(show));
    protected int AddButton(string text, Action press) => Menu.AddButton(PanelId, text, true, _ => press(), this);
    protected int AddLabel(string text = "") => Menu.AddLabel(PanelId, text, this);
    protected int AddToggle(string label, bool isOn, Action<bool> change) =>
        Menu.AddToggle(PanelId, isOn, (_, on) => change(on), this, label);

    protected int AddSlider(string? label, float min, float value, float max, Action<float> change, int decimals = 0) =>
        Menu.AddSlider(PanelId, min, value, max, decimals, (_, moved) => change(moved), this, label);

    /// <summary>A choice among things, by their names. Nothing can be picked from an empty list.</summary>
    protected int AddDropdown<T>(string? label, IReadOnlyList<T> things, Func<T, string> name, Action<T> pick, int index = 0) =>
        Menu.AddDropdown(PanelId, index, [.. things.Select(name)], things.Count == 0 ? null : (_, picked) => pick(things[picked]), this,
            label);

    /// <summary>A switch for one flag of a configuration record, which follows the record whoever changes it.</summary>
    protected int AddToggle<T>(string label, IConfigService configs, Func<T, bool> read, Func<T, bool, T> write, bool isOn = false)
        where T : struct
    {
        T current = default;
        int id = AddToggle(label, isOn, on => configs.UpsertConfig(write(current, on)));
        Follow(configs.ObserveConfig<T>(), config => Menu.ConfigureToggle(id, read(current = config), notify: false));
        return id;
    }
}
