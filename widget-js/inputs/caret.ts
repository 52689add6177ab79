function setCaretPosition(input: HTMLInputElement, start: number, end: number): void {
  input.focus();
  input.setSelectionRange(start, end);
}

/** Puts the caret just after the last digit of a masked field. */
export function setCaretAfterDigits(input: HTMLInputElement, withoutDigits: number): void {
  const position = input.value.search(/\d\D*$/) + 1 || withoutDigits;
  setCaretPosition(input, position, position);
}
