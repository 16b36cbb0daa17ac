import { formatCurrency } from '@/core/utils';
import { toAmount } from '@/domain/custom_fields/compute';

/** An amount in its currency. What is no number, such as "12,5", stays as it was typed. */
export function writeAmount(value: unknown, currency?: string | null): string {
  if (value == null || value === '') return '';
  const amount = toAmount(value);
  if (Number.isNaN(amount)) return typeof value === 'number' ? '–' : String(value);
  try {
    return formatCurrency(amount, currency);
  } catch {
    return String(value); // a currency that doesn't exist
  }
}

/** A formula's result with two decimals at most. */
export const writeResult = (value: unknown): string =>
  String(Math.round((typeof value === 'number' ? value : 0) * 100) / 100);

export const keepAmount = (text: string) => text.replace(/[^\d.,]/g, '');
export const keepPhoneNumber = (text: string) => text.replace(/[^\d()+#-]/g, '');
