export interface Listener {
  element: EventTarget;
  event: string;
  method: (event: never) => void;
}

/** Every listener of one widget, so that closing the widget detaches them all. */
export class ListenersService {
  private listeners: Listener[] = [];

  add(listener: Listener): void {
    listener.element.addEventListener(listener.event, listener.method as EventListener);
    this.listeners.push(listener);
  }

  remove({ element, event, method }: Listener): void {
    element.removeEventListener(event, method as EventListener);
    this.listeners = this.listeners.filter(
      (other) => other.element !== element || other.event !== event || other.method !== method,
    );
  }

  removeAll(): void {
    this.listeners.forEach((listener) => this.remove(listener));
  }
}
