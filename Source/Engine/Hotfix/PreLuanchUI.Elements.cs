/*
 * Finds the buttons and the text of the confirmation view by child path under go_view_confirm and
 * changes them for the rest of the class. CreateViewComfirmUI attaches the quit handler, hides the
 * cancel button and records the view's text before overwriting it; ResetViewConfirm reverses those
 * steps. Lookups go through FindElement, which searches anew on each call, so only the recorded
 * text is kept between calls.
 */
using Engine;
using Engine.UI;

namespace Tulk;

/// <summary>The buttons and the text of the confirmation view. A step that misses its element logs that and does nothing.</summary>
public sealed partial class PreLuanchUI
{
    private const string ConfirmButton = "Btn_Confirm";
    private const string CancelButton = "Btn_Cancel";

    /// <summary>The view's own text.</summary>
    private string texInputPrevious = "";

    private static void _OnConfirmClicked()
    {
        Log.Info("[preLuanchUI] Btn_Confirm  Click!");
        App.Quit();
    }

    private void _AddViewConfirmButtonClickEvent()
    {
        if (FindButton(ConfirmButton) is not { } button)
            return;
        button.Clicked.Add(_OnConfirmClicked);
        Log.Error("[preLuanchUI] Btn_Confirm AddListener");
    }

    private void _RemoveViewConfirmButtonClickEvent()
    {
        if (FindButton(ConfirmButton) is not { } button)
            return;
        // Matches the delegate added earlier because both name the same static method.
        button.Clicked.Remove(_OnConfirmClicked);
        Log.Error("[preLuanchUI] Btn_Confirm RemoveListener");
    }

    private void _SetActiveCancelBtn(bool en) => FindButton(CancelButton)?.GameObject.SetActive(en);

    /// <summary>
    /// Has to run before the first _SetTextInput, or the reset would put back an error message.
    /// </summary>
    private void _RecordTextInput()
    {
        if (FindText() is { } text)
            texInputPrevious = text.Content;
    }

    private void _SetTextInput(string msg)
    {
        if (FindText() is { } text)
            text.Content = msg;
    }

    private void _ResetTextInput() => _SetTextInput(texInputPrevious);

    private Button? FindButton(string name) => FindElement<Button>(
        $"Go_button/{name}", $"Go_button/{name} transform not found", $"{name} in {viewConfirmName} not found");

    private Text? FindText() => FindElement<Text>("Text_Content", "Text_Content not found!", "Text_Content missing Text component!");

    /// <summary>
    /// Checks the view, the child and the component in that order and logs only the first one
    /// missing.
    /// </summary>
    private T? FindElement<T>(string path, string withoutChild, string withoutComponent) where T : Component
    {
        string missing;
        if (go_view_confirm == null)
            missing = "go_view_confirm not found";
        else if (go_view_confirm.Transform.Find(path) is not { } child)
            missing = withoutChild;
        else if (child.GameObject.GetComponent<T>() is not { } element)
            missing = withoutComponent;
        else
            return element;
        Log.Error("[preLuanchUI] " + missing);
        return null;
    }
}
