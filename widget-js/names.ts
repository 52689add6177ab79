/** Begins every class name and node id of the runtime, so that they never meet those of the page. */
export const UNIQ_ID = 'd2lkz2v0';

/** "widget__wrapper" → the class name that the style sheet knows. */
export const ownName = (name: string | number) => `${UNIQ_ID}-${name}`;

/** Around a widget that is part of the host's page. */
export const STATIC_BOX = ownName('widget-static');

/** The DOM id of an element's control, and the id under which its value is collected. */
export const inputIdOf = (elementId: string) => `wexor_${elementId}`;
