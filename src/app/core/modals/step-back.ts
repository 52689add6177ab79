/**
 * A sheet may show another screen for a while. The button that leads back from there is in the sheet as long as that
 * screen stands: it carries this attribute, and tells of itself by this event, which bubbles. "Back" presses the button
 * before it closes the sheet.
 */
export const STEP_BACK = { attribute: 'data-step-back', opens: 'app-step-back-opens' };
