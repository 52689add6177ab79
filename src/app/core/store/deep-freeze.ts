/** In development a stored record that somebody changes in place fails at once: readers would never learn of it. */
export function deepFreeze<Value extends object>(value: Value): Value {
  if (!Object.isFrozen(value)) {
    Object.freeze(value);
    for (const part of Object.values(value)) {
      if (part && typeof part === 'object') deepFreeze(part);
    }
  }
  return value;
}
