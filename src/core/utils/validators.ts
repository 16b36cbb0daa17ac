import { PASSWORD_MAX_LENGTH, PASSWORD_MIN_LENGTH } from '@/core/constants';

// Checks of what users type. None of them shows anything: the caller decides what to say.

const LOCAL_PART = /^[\w!#$%&'*+/=?^`{|}~-]+(\.[\w!#$%&'*+/=?^`{|}~-]+)*$/;
const DOMAIN_LABEL = /^[a-z0-9]([a-z0-9-]{0,61}[a-z0-9])?$/i;
const LAST_LABEL = /^[a-z].+$/i;

export function validateEmail(text: string): boolean {
  const at = text.lastIndexOf('@');
  const labels = text.slice(at + 1).split('.');
  return (
    text.length <= 254 &&
    at <= 64 &&
    LOCAL_PART.test(text.slice(0, Math.max(at, 0))) &&
    labels.length > 1 &&
    labels.every((label) => DOMAIN_LABEL.test(label)) &&
    LAST_LABEL.test(labels.at(-1)!)
  );
}

export const validateName = (text?: string | null): boolean => Boolean(text?.trim());

export const validateDate = (value: unknown): boolean =>
  value != null && !Number.isNaN(new Date(value as string).getTime());

export const validateOptionalDate = (value: unknown): boolean => !value || validateDate(value);

/** Whether a web address stands somewhere in the text; it needs no scheme. */
export const validateUrl = (text: string): boolean => /[-\w@:%.+~#=]{1,256}\.[a-zA-Z0-9()]{1,7}\b/.test(text);

export type PasswordRule =
  'min' | 'max' | 'uppercase' | 'lowercase' | 'symbols' | 'digits' | 'oneOf' | 'match';

/** The rules that the password breaks. `forbidden`: texts that anybody would try first, such as the e-mail address. */
export function getPasswordErrors(
  password: string,
  confirmation?: string,
  forbidden: readonly string[] = [],
): PasswordRule[] {
  const broken: Record<PasswordRule, boolean> = {
    min: password.length < PASSWORD_MIN_LENGTH,
    max: password.length > PASSWORD_MAX_LENGTH,
    uppercase: !/\p{Lu}/u.test(password),
    lowercase: !/\p{Ll}/u.test(password),
    symbols: !/[\p{P}\p{S}]/u.test(password),
    digits: !/\d/.test(password),
    oneOf: forbidden.includes(password),
    match: confirmation !== undefined && confirmation !== password,
  };
  return (Object.keys(broken) as PasswordRule[]).filter((rule) => broken[rule]);
}
