import { ArbitraryTextElementComponent } from '../elements/arbitrary-text-element-component';
import { ButtonElementComponent } from '../elements/button-element-component';
import { CancelElementComponent } from '../elements/cancel-element-component';
import type { ElementPage } from '../elements/element-page';
import { HTMLInputElementComponent, SocialsPostElementComponent } from '../elements/html-element-component';
import { KvrButtonElementComponent } from '../elements/kvr-button-element-component';
import { LinkElementComponent } from '../elements/link-element-component';
import { LogoElementComponent } from '../elements/logo-element-component';
import { ProgressbarElementComponent } from '../elements/progressbar-element-component';
import { RectangleElementComponent } from '../elements/rectangle-element-component';
import { TimerElementComponent } from '../elements/timer-element-component';
import { VideoElementComponent } from '../elements/video-element-component';
import type { WidgetElementComponent } from '../elements/widget-element-component';
import { CheckboxElementComponent } from '../inputs/checkbox-element-component';
import { CheckboxGroupElementComponent } from '../inputs/checkbox-group-element-component';
import { DatepickerElementComponent } from '../inputs/datepicker-element-component';
import { FileElementComponent } from '../inputs/file-element-component';
import { HiddenInputElementComponent } from '../inputs/hidden-input-element-component';
import { ImgMultiselectElementComponent } from '../inputs/img-multiselect-element-component';
import { MultiselectElementComponent } from '../inputs/multiselect-element-component';
import { NumberElementComponent } from '../inputs/number-element-component';
import { PhoneElementComponent } from '../inputs/phone-element-component';
import { PhoneTextElementComponent } from '../inputs/phone-text-element-component';
import { RadioBtnElementComponent } from '../inputs/radio-btn-element-component';
import { StarRatingElementComponent } from '../inputs/star-rating-element-component';
import { TextAreaElementComponent } from '../inputs/text-area-element-component';
import { TextElementComponent } from '../inputs/text-element-component';
import { TimepickerElementComponent } from '../inputs/timepicker-element-component';
import { WidgetElementType } from '../records/widget-element-type';
import type { WidgetElementProps } from '../records/widget-props';

/** Each class names the settings that it reads itself. */
type ElementClass = new (props: never, index: number, page: ElementPage) => WidgetElementComponent;

const CLASSES: Record<WidgetElementType, ElementClass> = {
  [WidgetElementType.LOGO]: LogoElementComponent,
  [WidgetElementType.TEXT_INPUT]: TextElementComponent,
  [WidgetElementType.EMAIL_INPUT]: TextElementComponent,
  [WidgetElementType.NUM_INPUT]: NumberElementComponent,
  [WidgetElementType.BUTTON]: ButtonElementComponent,
  [WidgetElementType.RECTANGLE]: RectangleElementComponent,
  [WidgetElementType.ARBITRARY_TEXT]: ArbitraryTextElementComponent,
  [WidgetElementType.CLOSE]: CancelElementComponent,
  [WidgetElementType.MULTISELECT]: MultiselectElementComponent,
  [WidgetElementType.DATEPICKER]: DatepickerElementComponent,
  [WidgetElementType.TIMEPICKER]: TimepickerElementComponent,
  [WidgetElementType.STAR_RATING]: StarRatingElementComponent,
  [WidgetElementType.TIMER]: TimerElementComponent,
  [WidgetElementType.PHONE_INPUT]: PhoneTextElementComponent,
  [WidgetElementType.CHECKBOX]: CheckboxElementComponent,
  [WidgetElementType.RADIO_BTN]: RadioBtnElementComponent,
  [WidgetElementType.HIDDEN_INPUT]: HiddenInputElementComponent,
  [WidgetElementType.TEXT_AREA]: TextAreaElementComponent,
  [WidgetElementType.LINK]: LinkElementComponent,
  [WidgetElementType.VIDEO]: VideoElementComponent,
  [WidgetElementType.HTML_INPUT]: HTMLInputElementComponent,
  [WidgetElementType.FILE_INPUT]: FileElementComponent,
  [WidgetElementType.PROGRESSBAR]: ProgressbarElementComponent,
  [WidgetElementType.IMG_MULTISELECT]: ImgMultiselectElementComponent,
  [WidgetElementType.KVR_BUTTON]: KvrButtonElementComponent,
  [WidgetElementType.SOCIALS]: SocialsPostElementComponent,
};

const SOCIAL_POSTS = ['youtubePost', 'vimeoPost', 'facebookPost'];

/** The class that draws an element; nothing for a post of an unknown network. */
export function elementClassOf({
  elementType,
  elementSubtype,
}: WidgetElementProps): ElementClass | undefined {
  if (elementType === WidgetElementType.PHONE_INPUT && elementSubtype) return PhoneElementComponent;
  if (elementType === WidgetElementType.CHECKBOX && elementSubtype === 'checkboxGroup') {
    return CheckboxGroupElementComponent;
  }
  if (elementType === WidgetElementType.SOCIALS && !SOCIAL_POSTS.includes(elementSubtype ?? ''))
    return undefined;
  return CLASSES[elementType];
}
