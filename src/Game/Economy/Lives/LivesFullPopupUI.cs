/*
 * Shows the heart with a line of text, and a countdown that is visible only while the lives are
 * unlimited. SetView is handed to ui.Follow and sets both from the refill timer.
 */
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;

namespace Dornapel.Game.Economy;

/// <summary>The panel of the lives while they are full or unlimited.</summary>
public sealed class LivesFullPopupUI : Dialog
{
    public LivesFullPopupUI(Ui ui) : base(ui, ui.Texts["Lives/Title"])
    {
        SetFigure("shop/LivesHeader", 860, hiddenHeight: 150);
        var fullLivesText = ui.Text("", TypeSize.Large);
        var infTimerText = HeartGlass.Countdown(ui, Texts["Lives/EndsIn"]);
        Content.Put(new HeartGlass(ui), fullLivesText, infTimerText, ui.MainButton(Texts["Button/Continue"], Close));
        ui.Follow(this, SetView);

        void SetView()
        {
            var lives = ui.Game.HeartRefillTimer;
            infTimerText.IsVisible = lives.IsUnlimited;
            fullLivesText.Words = Texts[lives.IsUnlimited ? "Lives/Unlimited" : "Lives/AllThere"];
            // When unlimited lives run out and some lives are missing, neither text is true any
            // more.
            if (!lives.IsUnlimited && !lives.IsFull) Close();
        }
    }
}
