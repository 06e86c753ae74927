using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.Economy;

/// <summary>No life is missing, or none is needed for a while.</summary>
public sealed class LivesFullPopupUI : Dialog
{
    public LivesFullPopupUI(Ui ui) : base(ui, ui.Texts["Lives/Title"])
    {
        SetFigure("shop/LivesHeader", 860, hidden: 150);
        var text = ui.Text("", TypeSize.Large);
        var countdown = HeartGlass.Countdown(ui, Texts["Lives/EndsIn"]);
        Content.Put(new HeartGlass(ui), text, countdown, ui.MainButton(Texts["Button/Continue"], Close));
        ui.Follow(this, () =>
        {
            var lives = ui.Game.HeartRefillTimer;
            countdown.IsVisible = lives.IsUnlimited;
            text.Words = Texts[lives.IsUnlimited ? "Lives/Unlimited" : "Lives/AllThere"];
            if (!lives.IsUnlimited && !lives.IsFull) Close();
        });
    }
}
