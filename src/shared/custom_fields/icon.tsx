import type { ComponentType } from 'react';
import { Text } from 'react-native';
import { CURRENCY_SYMBOLS } from '@/core/constants';
import type { CustomFieldType } from '@/core/enums';
import { useTheme } from '@/core/theme';
import { CURRENCY_FIELD_TYPES } from '@/domain/custom_fields/catalogue';
import { useCustomField } from '@/domain/custom_fields/hooks';
import type { Id } from '@/store/records';
import {
  CalculatorIcon,
  CalendarIcon,
  CheckCircleIcon,
  DropdownIcon,
  LinkIcon,
  LocationIcon,
  MailIcon,
  MoneyIcon,
  NumberIcon,
  PhoneIcon,
  PriceIcon,
  TextIcon,
  UserIcon,
  type IconProps,
} from '@/ui/icon';
import {
  IconFieldCheckbox,
  IconFieldCurrency,
  IconFieldDropdown,
  IconFieldEmail,
  IconFieldLocation,
  IconFieldNumber,
  IconFieldPhone,
  IconFieldReminder,
  IconFieldText,
  IconFieldUrl,
} from './drawings';

interface CustomFieldIconProps {
  id?: Id | null;
  /** for a field that isn't known by its id */
  type?: CustomFieldType;
  useCurrencySymbol?: boolean;
  /** draws nothing for fields of other types */
  onlyIfType?: CustomFieldType;
  /** false: the drawn icons */
  fieldIcon?: boolean;
}

type Icon = ComponentType<IconProps>;

/** For each type its plain icon, and its drawn one with its size. */
const ICONS: Record<CustomFieldType, [plain: Icon, drawn: Icon, size?: number]> = {
  budget: [PriceIcon, PriceIcon, 18],
  text: [TextIcon, IconFieldText, 17],
  dropdown: [DropdownIcon, IconFieldDropdown],
  reminder: [CalendarIcon, IconFieldReminder],
  number: [NumberIcon, IconFieldNumber],
  url: [LinkIcon, IconFieldUrl, 17],
  phone: [PhoneIcon, IconFieldPhone],
  email: [MailIcon, IconFieldEmail],
  location: [LocationIcon, IconFieldLocation],
  currency: [MoneyIcon, IconFieldCurrency],
  checkbox: [CheckCircleIcon, IconFieldCheckbox],
  date: [CalendarIcon, CalendarIcon],
  datesdiff: [CalendarIcon, CalendarIcon],
  calc: [CalculatorIcon, CalculatorIcon],
  user: [UserIcon, UserIcon],
};

/** Stands for a field, found by its id, or for a type of fields. */
export function CustomFieldIcon({
  id,
  type: givenType,
  useCurrencySymbol,
  onlyIfType,
  fieldIcon = true,
}: CustomFieldIconProps) {
  const color = useTheme()['text-hint-color'];
  const field = useCustomField(id);
  const type = field ? field.type : givenType;
  if (!type || !ICONS[type] || (field && onlyIfType && onlyIfType !== type)) return null;

  const symbol = useCurrencySymbol && CURRENCY_FIELD_TYPES.includes(type) && field?.currency;
  if (symbol) return <Text style={{ fontSize: 14, color }}>{CURRENCY_SYMBOLS[symbol]}</Text>;

  const [PlainIcon, DrawnIcon, size = 16] = ICONS[type];
  return fieldIcon ? <PlainIcon color={color} /> : <DrawnIcon size={size} color={color} />;
}
