using System.Globalization;

namespace Velmora.Screens.Kit;

/// <summary>Chooses how many: by slider, by − and + (held, they count faster and faster), by number, or all at once.</summary>
public sealed class AmountInput : Behaviour
{
    [Stored] private Slider? slider;
    [Stored] private StepButton? less;
    [Stored] private Input? number;
    [Stored] private StepButton? more;
    [Stored] private Button? all;
    [Stored] private int amount;
    [Stored] private int min;
    [Stored] private int max = 100;
    [Stored] private string maxPattern = "";
    [Stored] private bool slides = true;
    private bool isWritten;

    /// <summary>What is set from outside stays as it is, also above <see cref="Max"/>: only the player changes a choice.</summary>
    public int Value
    {
        get => amount;
        set
        {
            if (amount == value)
                return;
            amount = value;
            Show();
        }
    }

    /// <summary>Held when a field is left that was written in: the first digit of a number is smaller than all of it.</summary>
    public int Min
    {
        get => min;
        set
        {
            if (min == value)
                return;
            min = value;
            Show();
        }
    }

    /// <summary>With <see cref="int.MaxValue"/> there is no end: nothing to slide along, and no "all".</summary>
    public int Max
    {
        get => max;
        set
        {
            if (max == value)
                return;
            max = value;
            Show();
        }
    }

    /// <summary>On the button that takes all there is, if "Max #" doesn't say it; # is how many.</summary>
    public string MaxText
    {
        get => maxPattern;
        set
        {
            maxPattern = value;
            Show();
        }
    }

    /// <summary>False where a slider of its own stands above it.</summary>
    public bool Slides
    {
        get => slides;
        set
        {
            slides = value;
            Show();
        }
    }

    /// <summary>The player chose another amount.</summary>
    public event Action<int>? ValueChanged;

    internal void Type(KeyEvent key) => number!.Type(key);

    protected override void OnAdding()
    {
        base.OnAdding();
        Node.GetOrAdd<Column>().Gap = 8;
    }

    protected override void OnCreated()
    {
        if (slider is null)
            Make();
        slider!.ValueChanged += ChooseWithin;
        number!.TextChanged += Read;
        number.Field.EditEnded += _ => LeaveField();
        less!.Stepped += by => ChooseWithin(amount - by);
        more!.Stepped += by => ChooseWithin(amount + by);
        all!.Clicked += () => Choose(max);
        Show();
    }

    /// <summary>Meanwhile the language may have changed.</summary>
    protected override void OnEnabled() => Show();

    private void Make()
    {
        this.Need(ref slider, "slider");
        var line = new Node("line");
        (line.Add<Row>().Gap, line.Get<Row>()!.AlignY) = (10, Align.Stretch);
        line.SetParent(Node);
        this.Need(ref less, "less", line).Icon = "glyphs/minus";
        this.Need(ref number, "number", line);
        this.Need(ref more, "more", line).Icon = "glyphs/plus";
        this.Need(ref all, "all", line).Small = true;
        // Whoever works with the keyboard types the number, and goes on with the next one.
        slider.IsStop = less.IsStop = more.IsStop = all.IsStop = false;
        number.Node.GetOrAdd<LayoutElement>().FlexibleWidth = 1;
        number.Field.Align = HorizontalAlign.Center;
        number.Field.Format = new() { Size = 22, Weight = 700 };
        number.Field.CaretStart = CaretStart.SelectAll;
        number.Field.Filter = static (wanted, before) => wanted.Text.All(char.IsDigit) && wanted.Text.Length <= 9 ? wanted : before;
    }

    private void Read(string text)
    {
        if (!int.TryParse(text, NumberStyles.None, CultureInfo.InvariantCulture, out var value))
            return;
        if (value != amount)
        {
            isWritten = true;
            Choose(value);
        }
        else if (text.Length > 1 && text[0] == '0')
            Show();
    }

    private void LeaveField()
    {
        if (isWritten && amount < min)
            ChooseWithin(amount);
        else
            Show();
        isWritten = false;
    }

    private void ChooseWithin(int wanted) => Choose(Math.Max(min, wanted));

    private void Choose(int wanted)
    {
        wanted = Math.Clamp(wanted, 0, Math.Max(0, max));
        var isNew = wanted != amount;
        amount = wanted;
        Show();
        if (isNew && ValueChanged is not null)
            Guard.Run(ValueChanged, wanted, this);
    }

    private void Show()
    {
        if (slider is null)
            return;
        var hasEnd = max < int.MaxValue;
        slider.Node.ActiveSelf = hasEnd && slides;
        all!.Node.ActiveSelf = hasEnd;
        if (hasEnd)
            (slider.Max, slider.Value) = (max, amount);
        var text = amount.ToString(CultureInfo.InvariantCulture);
        if (!(number!.Field.IsEditing && number.Text.Length == 0))
            number.Text = text;
        (less!.Interactable, more!.Interactable) = (amount > Math.Max(0, min), amount < max);
        var pattern = maxPattern.Length > 0 ? maxPattern : Translate.DoTranslate("kit_max");
        all.Text = Amount.Write(pattern, Amount.Write(max));
        all.Interactable = max > 0;
    }
}
