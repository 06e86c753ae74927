/*
 * Fills a dialog with a figure, two texts and one button that closes it, and takes the main text's
 * key from ToastMessage.Offline, so that the key is defined elsewhere only.
 */
using Dornapel.Platform.Interface;

namespace Dornapel.Game.UI;

/// <summary>Tells the player that a connection is needed.</summary>
public sealed class InternetConnectionPopUpUI : Dialog
{
    internal InternetConnectionPopUpUI(Ui ui) : base(ui, ui.Texts["NoInternet/Title"], Theme.Blue)
    {
        Name = "NoInternet";
        SetFigure("characters/DogSad", 480, hiddenHeight: 0);
        Content.Put(
            ui.Text(ui.Texts[ToastMessage.Offline], TypeSize.Large),
            ui.Caption(ui.Texts["NoInternet/Text"]),
            ui.MainButton(ui.Texts["Button/AllRight"], Close));
    }
}
