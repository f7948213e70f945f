using Engine;

namespace TQ;

public static partial class Utility
{
    public enum BtnEffectType
    {
        None,
        Scale,
        ScaleInner,
    }

    public enum BtnSoundType
    {
        None,
        NormalClick,
    }

    public enum BtnVibrationType
    {
        None,
        LightImpact,
        MediumImpact,
        HeavyImpact,
        Success,
        Warning,
        Failure,
    }

    /// <summary>Wires buttons: one listener each, with a press effect, after a hook that all clicks share.</summary>
    public static class UIButton
    {
        static readonly Static<Action<BtnSoundType, BtnVibrationType>> _clickPreCallback = new(), _triggerPreCallback = new();

        /// <summary>Runs before the listener of every button wired here; plays its sound and vibration.</summary>
        public static Action<BtnSoundType, BtnVibrationType>? BtnClickPreCallback
        {
            get => _clickPreCallback.Value;
            set => _clickPreCallback.Value = value;
        }

        /// <summary>Runs before the listeners added by <see cref="AddEventTriggerListener{T}"/>; plays their sound and vibration.</summary>
        public static Action<BtnSoundType, BtnVibrationType>? BtnTriggerPreCallback
        {
            get => _triggerPreCallback.Value;
            set => _triggerPreCallback.Value = value;
        }

        /// <summary>Replaces the press effect of a node.</summary>
        public static void ChangeClickHandler(Node node, BtnEffectType effectType, float pressScale = PressEffect.DefaultScale)
        {
            node.Get<UIButtonClickScaleEffect>()?.Destroy();
            node.Get<UIButtonClickScaleInnerEffect>()?.Destroy();
            PressEffect? effect = effectType switch
            {
                BtnEffectType.Scale => node.Add<UIButtonClickScaleEffect>(),
                BtnEffectType.ScaleInner => node.Add<UIButtonClickScaleInnerEffect>(),
                _ => null,
            };
            effect?.SetPressScale(pressScale);
        }

        /// <summary>Makes the callback the button's only listener.</summary>
        public static void AddButtonListener(
            Button button, Action? callback, BtnEffectType effectType = BtnEffectType.Scale, BtnSoundType soundType = BtnSoundType.NormalClick,
            BtnVibrationType vibrationType = BtnVibrationType.LightImpact, float pressScale = PressEffect.DefaultScale)
        {
            ChangeClickHandler(button.Node, effectType, pressScale);
            button.RemoveAllListeners();
            button.AddListener(() =>
            {
                BtnClickPreCallback?.Invoke(soundType, vibrationType);
                callback?.Invoke();
            });
        }

        /// <summary>Makes the callback the only listener of the button on this node.</summary>
        /// <exception cref="ArgumentException">The node has no button.</exception>
        public static void AddButtonListener(
            Node node, Action? callback, BtnEffectType effectType = BtnEffectType.Scale, BtnSoundType soundType = BtnSoundType.NormalClick,
            BtnVibrationType vibrationType = BtnVibrationType.LightImpact, float pressScale = PressEffect.DefaultScale)
        {
            var button = node.Get<Button>() ?? throw new ArgumentException($"'{node}' has no button", nameof(node));
            AddButtonListener(button, callback, effectType, soundType, vibrationType, pressScale);
        }

        /// <summary>Adds a listener for a kind of touch, such as <see cref="PointerDownTrigger"/>, and replaces the press effect.</summary>
        public static void AddEventTriggerListener<T>(
            Node node, Action? callback, BtnEffectType effectType = BtnEffectType.Scale, BtnSoundType soundType = BtnSoundType.NormalClick,
            BtnVibrationType vibrationType = BtnVibrationType.LightImpact, float pressScale = PressEffect.DefaultScale) where T : EventTrigger, new()
        {
            (node.Get<T>() ?? node.Add<T>()).Triggered += () =>
            {
                BtnTriggerPreCallback?.Invoke(soundType, vibrationType);
                callback?.Invoke();
            };
            ChangeClickHandler(node, effectType, pressScale);
        }
    }
}
