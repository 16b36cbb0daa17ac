import type { CustomFieldType } from '@/core/enums';
import type { Id } from '@/store/records';
import { TextIcon } from '../icon';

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

/** TODO: an icon for each type. */
export const CustomFieldIcon = (_props: CustomFieldIconProps) => <TextIcon size={16} />;
