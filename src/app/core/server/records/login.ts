/*
 * Describes what the steps of logging in send and receive, and reads the replies. A code is asked
 * for first; the `codeId` of that reply has its place again, beside the code itself, in the
 * requests for login, adding a phone and registration. A login reply can then ask for
 * registration.
 */
import { flag, number, type Read, record } from '../reading';
import type { ApiReply } from './api-reply';
import type { BuyerProfile } from './buyer';

export type LoginMode = 'phone' | 'email';

export interface LoginSettings {
  login_phone_enabled?: boolean;
  login_email_enabled?: boolean;
  login_vk_enabled?: boolean;
  smart_captcha_enabled?: boolean;
  smart_captcha_site_key?: string;
}

export interface ConfirmationCodeSettings {
  /** Number of digits of the code. */
  codeLength: number;
  codeId: string;
}

export interface ConfirmationCodeReply extends ApiReply {
  data: ConfirmationCodeSettings;
}

export interface PhoneCodeRequest {
  phone: string;
  captchaToken?: string | null;
}

/**
 * `type` tells whether `phone` or `email` counts. The type allows both or neither, so the caller
 * has to fill the one that matches.
 */
export interface LoginCodeRequest {
  captchaToken?: string | null;
  type: LoginMode;
  phone?: string;
  email?: string;
}

export interface LoginRequest {
  codeId: string;
  code: string;
  type: LoginMode;
  phone?: string;
  email?: string;
}

export interface LoginReply extends ApiReply {
  registration_required?: boolean;
}

export interface AddPhoneRequest {
  phone: string;
  codeId: string;
  code: string;
}

export interface RegistrationRequest extends BuyerProfile {
  /** Left out when the buyer logs in by e-mail. */
  phone?: string;
  code: string;
  codeId: string;
  type: LoginMode;
  referral_code?: string | null;
}

export interface RegistrationReply extends ApiReply {
  bonus_amount?: number;
}

/** What the page is opened with again after a VK ID login. */
export interface VkIdAuthPayload {
  type: string;
  code: string;
  state: string;
  device_id: string;
  redirectURI?: string;
}

export interface VkIdState extends ApiReply {
  state: string;
  code_challenge: string;
}

/**
 * A switch sent as "0" has to become false, or its way of logging in would seem enabled. A missing
 * switch stays undefined, which counts as off in a condition.
 */
export const loginSettings: Read<LoginSettings & ApiReply> = record({
  login_phone_enabled: flag,
  login_email_enabled: flag,
  login_vk_enabled: flag,
  smart_captcha_enabled: flag,
});
/**
 * A reply without `data` passes without an error and stays without it, so check for success before
 * using `codeLength`. `codeId` has no entry, so "0042" keeps its zeros.
 */
export const confirmationCode: Read<ConfirmationCodeReply> = record({ data: record({ codeLength: number }) });
export const login: Read<LoginReply> = record({ registration_required: flag });
export const registration: Read<RegistrationReply> = record({ bonus_amount: number });
