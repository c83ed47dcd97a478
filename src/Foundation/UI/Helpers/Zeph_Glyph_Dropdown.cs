using Vantor.Interface;

namespace Zeph.UI.Helpers;

/// <summary>A dropdown that tells whether the player asks for its list or turns away from it.</summary>
public sealed class Zeph_Glyph_Dropdown : Dropdown
{
    public event Action<bool>? OnValueShowList;

    public override void OnSubmit()
    {
        base.OnSubmit();
        OnValueShowList.RaiseEach(IsOpen);
    }

    public override bool OnCancel()
    {
        bool wasOpen = base.OnCancel();
        OnValueShowList.RaiseEach(false);
        return wasOpen;
    }

    protected override void OnSelected(bool selected)
    {
        if (selected)
            OnValueShowList.RaiseEach(false);
    }
}
