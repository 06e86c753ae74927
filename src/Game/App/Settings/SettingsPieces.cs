using Dornapel.Game.AdsAnalytics;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.App;

/// <summary>Parts that the settings and the panels behind them share.</summary>
public static class SettingsPieces
{
    private const float IconSize = 100;

    /// <summary>A button that opens the live support. Null if settings.json has no address for it.</summary>
    public static TextButton? LiveSupportButton(this GameApp app) => app.Links.LiveSupportLink is null ? null
        : app.Ui.Button(app.Ui.Texts["Settings/LiveSupport"], () => OpenLiveSupport(app), width: 600, icon: "shell/Support");

    private static void OpenLiveSupport(GameApp app)
    {
        app.Game.Log.Debug("OPEN SUPPORT !!");
        app.Links.Open(app.Links.LiveSupportLink);
        app.Analytics.CloudEvent.UIEvent(UiEvents.liveSupport, SceneName.Home);
    }

    extension(Ui ui)
    {
        /// <summary>A row with a switch. Its icon wiggles when the player switches it on.</summary>
        public Row SwitchRow(string name, Node icon, Words words, bool isOn, Action<bool> switched)
        {
            var toggle = new Toggle(ui.Stage) { Name = name, IsOn = isOn };
            toggle.Switched += switched;
            toggle.Switched += isOnNow =>
            {
                if (isOnNow) icon.RotateTo(-14, 0.07).Then().RotateTo(12, 0.12).Then().RotateTo(0, 0.3, AutoEase.BackOut);
            };
            var row = ui.Inset(icon, ui.Text(words, align: Align.Left), new Spacer(), toggle);
            row.Padding = new(Gap.Medium, Gap.Tiny);
            row.MinSize = new(0, 124);
            return row;
        }

        /// <summary>A white sign on a pink disc, the same size as the other icons beside switches.</summary>
        public Sprite SignOnDisc(string sign)
        {
            var disc = ui.Picture("ui/ButtonRoundPink", IconSize);
            disc.Add(ui.Picture(sign, IconSize * 0.62f)).Anchor = new(0.5f, 0.47f);
            return disc;
        }

        /// <summary>A picture in a soft glow, for the top of a panel.</summary>
        public Node InGlow(string picture, float size)
        {
            var figure = new Node { Size = new(size) };
            var glow = figure.Add(ui.Picture("effects/GlowBlue", size * 2));
            glow.Anchor = new(0.5f);
            glow.Opacity = 0.6f;
            figure.Add(ui.Picture(picture, size)).Anchor = new(0.5f);
            return figure;
        }

        /// <summary>A button with a picture and a caption below it.</summary>
        public Tile MenuTile(string name, string picture, Words words, Action press, float width)
        {
            var caption = ui.Text(words, TypeSize.Small);
            caption.Wraps = false;
            var inside = new Column(Gap.Tiny / 2, ui.Picture(picture, IconSize), caption) { Padding = new(Gap.Medium, 26, Gap.Medium, 38) };
            var tile = new Tile(ui.Art["ui/PanelSmall"], inside) { Name = name, Width = width, Height = 214 };
            tile.Pressed += press;
            return tile;
        }

        /// <summary>A row of a menu that opens another page, with an arrow at its end.</summary>
        public Tile MenuLine(string picture, Words words, Action press)
        {
            var arrow = ui.Picture("ui/ButtonRound", 92);
            arrow.Add(ui.Picture("ui/Arrow", 56)).Anchor = new(0.5f, 0.47f);
            var inside = new Row(Gap.Medium, ui.Picture(picture, IconSize), ui.Text(words, 50, Align.Left), new Spacer(), arrow)
            {
                Padding = new(Gap.Large, 26, Gap.Large, 34),
            };
            var tile = new Tile(ui.Art["ui/PanelSmall"], inside) { FillsWidth = true };
            tile.Pressed += press;
            return tile;
        }
    }
}
