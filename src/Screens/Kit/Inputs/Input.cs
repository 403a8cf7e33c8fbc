using System.Globalization;

namespace Velmora.Screens.Kit;

/// <summary>A text that the player enters, with a label above it and, when it is wrong, the reason below.</summary>
public sealed class Input : Behaviour, IPointerDown
{
    [Stored] private Text? label;
    [Stored] private InputFrame? frame;
    [Stored] private TextField? editor;
    [Stored] private Icon? icon;
    [Stored] private Text? inside;
    [Stored] private RevealButton? eye;
    [Stored] private Text? message;
    [Stored] private string hint = "";
    [Stored] private string error = "";

    public string Text
    {
        get => Field.Text;
        set => Field.Text = value;
    }

    public event Action<string>? TextChanged;

    /// <summary>Takes what was typed while something else had the focus, in place of what is there.</summary>
    internal void Type(KeyEvent key)
    {
        Focus.Set(Field.Node);
        Field.SelectAll();
        Field.OnKey(key);
    }

    public string Label
    {
        get => label?.Text ?? "";
        set
        {
            this.Need(ref label, "label");
            (label.Role, label.Text) = (TextRole.Second, value);
            Parts.Order(label, frame, message);
        }
    }

    /// <summary>Before the text, in the frame: what is to be written here. For forms where each line counts.</summary>
    public string Inside
    {
        get => inside?.Text ?? "";
        set
        {
            _ = Field;
            this.Need(ref inside, "inside", frame!.Node);
            (inside.Role, inside.Text) = (TextRole.Second, value);
            Parts.Order(icon, inside, editor, eye);
        }
    }

    /// <summary>At the start of the frame: "glyphs/search".</summary>
    public string Icon
    {
        get => icon?.Source ?? "";
        set
        {
            _ = Field;
            this.Need(ref icon, "icon", frame!.Node);
            (icon.Source, icon.Size, icon.Color) = (value, 24, Palette.SecondText);
            Parts.Order(icon, inside, editor, eye);
        }
    }

    public string Placeholder
    {
        get => Field.Placeholder;
        set => Field.Placeholder = value;
    }

    /// <summary>What is wrong with the text; it goes away when the text is changed.</summary>
    public string Error
    {
        get => error;
        set
        {
            error = value ?? "";
            ShowMessage();
        }
    }

    /// <summary>Below the field while nothing is wrong.</summary>
    public string Hint
    {
        get => hint;
        set
        {
            hint = value ?? "";
            ShowMessage();
        }
    }

    public int MaxLength
    {
        get => Field.MaxLength;
        set => Field.MaxLength = value;
    }

    public bool Password
    {
        get => eye is not null;
        set
        {
            Field.IsPassword = value;
            if (value)
                this.Need(ref eye, "eye", frame!.Node).Target = editor;
            eye?.Node.SetActive(value);
        }
    }

    /// <summary>More than one line; give it a height.</summary>
    public bool Multiline
    {
        get => Field.IsMultiline;
        set
        {
            Field.IsMultiline = value;
            Field.Format = value ? new() { Size = 18, LineHeight = 29 } : new() { Size = 19, Weight = 600 };
            frame!.Node.Get<LayoutElement>()!.FlexibleHeight = value ? 1 : -1;
        }
    }

    public bool Interactable
    {
        get => Field.IsEditable;
        set
        {
            Field.IsEditable = value;
            frame!.Interactable = value;
        }
    }

    /// <summary>The text itself, for whoever filters or selects it.</summary>
    public TextField Field
    {
        get
        {
            if (editor is not null)
                return editor;
            this.Need(ref frame, "frame");
            this.Need(ref editor, "field", frame.Node);
            editor.Node.Add<LayoutElement>().FlexibleWidth = 1;
            (editor.Color, editor.CaretColor) = (Palette.Text, Meaning.Info.Fill());
            return editor;
        }
    }

    /// <summary>A tap on the label begins to write, too.</summary>
    public void OnPointerDown(PointerEvent pointer)
    {
        if (Interactable)
            Focus.Set(Field.Node);
    }

    protected override void OnAdding()
    {
        base.OnAdding();
        var column = Node.GetOrAdd<Column>();
        column.Gap = 6;
    }

    protected override void OnCreated()
    {
        Field.TextChanged += Tell;
        Field.PasteCut += () => Error = Translate.DoTranslate("input_pasteCut", new Dictionary<string, string?> { ["max"] = MaxLength.ToString(CultureInfo.InvariantCulture) });
    }

    private void Tell(string text)
    {
        // What the program writes changes nothing about what is wrong.
        if (Field.IsEditing)
            Error = "";
        if (TextChanged is not null)
            Guard.Run(TextChanged, text, this);
    }

    private void ShowMessage()
    {
        var isWrong = error.Length > 0;
        _ = Field;
        frame!.IsWrong = isWrong;
        this.Show(ref message, isWrong || hint.Length > 0, "message");
        if (message is null)
            return;
        message.Role = TextRole.Second;
        message.Text = isWrong ? error : hint;
        message.Color = isWrong ? Meaning.Missing.TextColor() : Palette.SecondText;
        Parts.Order(label, frame, message);
    }
}
