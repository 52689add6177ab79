/**
 * A sheet may show another screen for a while. The button that leads back from there is in the sheet as long as that
 * screen stands: it carries this attribute, and tells of itself by an event of the same name, which bubbles. "Back"
 * presses the button before it closes the sheet.
 */
export const STEP_BACK = 'data-step-back';
