import { type Child, childFields, childrenOf } from '../../auth/children';
import type { BuyerInfo, BuyerUpdateRequest, Gender } from '../../core/server';
import type { AppSettingsStateService } from '../../core/store';

/** What the buyer may change in the form. */
export interface ProfileInfo {
  name: string;
  surname: string;
  email: string;
  /** Empty until the buyer has chosen one. */
  birthDate: string;
  gender?: Gender;
  cityId: string | null;
  children: readonly Child[];
  isRefusedReceiveMessages: boolean;
  isAgreedReceiveElectronicReceipt: boolean;
}

export function setInputData(buyer: BuyerInfo): ProfileInfo {
  return {
    name: buyer.name ?? '',
    surname: buyer.surname ?? '',
    email: buyer.email ?? '',
    birthDate: buyer.birth_date ?? '',
    gender: buyer.gender ?? undefined,
    cityId: buyer.city_id || null,
    children: childrenOf(buyer),
    isRefusedReceiveMessages: !!buyer.is_refused_receive_messages,
    isAgreedReceiveElectronicReceipt: !!buyer.is_agreed_receive_electronic_receipt,
  };
}

export function getSaveInfoPayload(info: ProfileInfo): BuyerUpdateRequest {
  return {
    name: info.name,
    surname: info.surname,
    gender: info.gender ?? null,
    email: info.email,
    birth_date: info.birthDate,
    is_refused_receive_messages: info.isRefusedReceiveMessages,
    is_agreed_receive_electronic_receipt: info.isAgreedReceiveElectronicReceipt,
    ...childFields(info.children),
    city_id: info.cityId,
  };
}

/** Whether something that the brand requires is missing. What the form doesn't let the buyer fill in can't be. */
export function isFormInvalid(
  info: ProfileInfo,
  settings: Partial<AppSettingsStateService>,
  mayChange: { birthDate: boolean; email: boolean },
): boolean {
  const hasGender = info.gender === 'male' || info.gender === 'female';
  const fields = [
    [settings.form_name_enabled, settings.form_name_required, info.name],
    [settings.form_surname_enabled, settings.form_surname_required, info.surname],
    [
      settings.form_birth_date_enabled && mayChange.birthDate,
      settings.form_birth_date_required,
      info.birthDate,
    ],
    [settings.form_gender_enabled, settings.form_gender_required, hasGender],
    [settings.form_email_enabled && mayChange.email, settings.form_email_required, info.email],
    [settings.form_children_enabled, settings.form_children_required, info.children.length],
    [settings.formCityEnabled, settings.formCityRequired, info.cityId],
  ];
  return fields.some(([isAsked, isRequired, value]) => isAsked && isRequired && !value);
}
