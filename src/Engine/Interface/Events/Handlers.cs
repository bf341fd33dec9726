namespace PawBrawl.Engine.Interface.Events;

// Components implement these. An event goes to the uppermost object under the pointer, or the nearest above it whose
// components want it; entering and leaving is told to every object on the way.

public interface IPointerEnter { void OnPointerEnter(PointerEvent e); }

public interface IPointerExit { void OnPointerExit(PointerEvent e); }

public interface IPointerDown { void OnPointerDown(PointerEvent e); }

/// <summary>Goes to the object that was pressed, wherever the pointer is now, and before it hears that the pointer left.</summary>
public interface IPointerUp { void OnPointerUp(PointerEvent e); }

/// <summary>Pressed and released on the same object without dragging.</summary>
public interface IPointerClick { void OnPointerClick(PointerEvent e); }

/// <summary>Also makes the object one that can be dragged. A press on another object ends here, without a click.</summary>
public interface IDragBegin { void OnDragBegin(PointerEvent e); }

public interface IDrag { void OnDrag(PointerEvent e); }

/// <summary>After the drop was told.</summary>
public interface IDragEnd { void OnDragEnd(PointerEvent e); }

/// <summary>Something was let go above this object: what a pointer dragged, or a pointer itself that went down elsewhere.</summary>
public interface IDrop { void OnDrop(PointerEvent e); }

public interface IScroll { void OnScroll(PointerEvent e); }

public interface ISelected { void OnSelected(); }

public interface IDeselected { void OnDeselected(); }

/// <summary>The key or pad button for "yes" was pressed while this object is selected.</summary>
public interface ISubmit { void OnSubmit(); }

/// <summary>A direction was pressed while this object is selected. True when it uses it for itself.</summary>
public interface IMove { bool OnMove(System.Numerics.Vector2 direction); }
