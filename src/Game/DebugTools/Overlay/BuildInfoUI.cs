/*
 * Shows the build's changelist or its full description on a label, and remembers the tester's
 * choice in the player settings. The stored choice is loaded first, then clicks and configuration
 * changes alter the same field, and each ends in Refresh to bring the label in line. Presentation
 * mode overrides the choice by hiding the label.
 */
using Engine.Content;
using Engine.Diagnostics;
using Engine.Injection;
using Engine.Objects;
using Engine.Ui;
using R3;
using Talvik.Build;
using Talvik.Config;
using Talvik.Files;

namespace Talvik.DebugTools.Overlay;

/// <summary>Tells testers which build they play. A click switches between the short and the long form.</summary>
public sealed class BuildInfoUI : Behaviour
{
    public const string PrefsKey = "Talvik.UI.BuildInfoUI.Type";
    private const Type DefaultType = Type.Changelist;

    [Authored(Required = true)] private Label _changelist = null!;
    [Authored(Required = true)] private Button _button = null!;
    [Authored] private Type _type = DefaultType;

    [Inject] private BuildInfo _buildInfo = null!;
    [Inject] private IConfigService _configService = null!;
    [Inject] private PlayerSettings _playerSettings = null!;

    public enum Type { None, Changelist, Extended }

    public void Load()
    {
        var saved = (Type)_playerSettings.GetInt(PrefsKey, (int)_type);
        // A stored number that matches no member of the enum is dropped, and the authored type
        // stays.
        if (Enum.IsDefined(saved)) _type = saved;
    }

    public void Save() => _playerSettings.SetInt(PrefsKey, (int)_type);

    public void Refresh()
    {
        _changelist.Enabled = _type != Type.None;
        _changelist.Text = _type switch
        {
            Type.Changelist => _buildInfo.DisplayChangelist,
            Type.Extended => _buildInfo.ToDisplayString(),
            _ => "",
        };
    }

    public void ToggleVerboseness()
    {
        // While the label is hidden a click neither shows it nor overwrites the saved choice.
        if (_type == Type.None) return;
        _type = _type == Type.Changelist ? Type.Extended : Type.Changelist;
        Save();
        Refresh();
    }

    protected override void OnCreated()
    {
        // Loading comes before the configuration is observed, so that the handler below judges the
        // stored type and not the authored one.
        Load();
        Keep(_button.Clicked.Subscribe(_ => ToggleVerboseness()));
        Keep(_configService.ObserveConfig<BuildConfig>().Subscribe(config =>
        {
            Log.Info($"Currently, PresentationMode is {config.PresentationMode}");
            // This None is not saved, so the stored choice is still there for the next Load. When
            // the mode ends within the same session, the label returns in the default form.
            if (config.PresentationMode) _type = Type.None;
            else if (_type == Type.None) _type = DefaultType;
            Refresh();
        }));
    }
}
