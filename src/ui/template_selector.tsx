import type { TemplateType } from '@/core/enums';
import type { Id, TemplateRecord } from '@/store/records';

export interface TemplateSelectorProps {
  type: TemplateType;
  /** writes the choice into the field `template_id` of the form around it */
  formField?: boolean;
  /** the choice of no template */
  placeholder?: string;
  /** without `formField` */
  onChange?: (templateId: Id | null) => void;
  /** gets what a form is filled with: that of the template chosen last, and nothing after "No template" */
  onDetailsGet?: (details: NonNullable<TemplateRecord['json']>) => void;
}

/** TODO: Lets the user begin with a template. It shows nothing where there are none. */
export const TemplateSelector = (_props: TemplateSelectorProps) => null;
