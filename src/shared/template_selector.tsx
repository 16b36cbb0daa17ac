import { useEffect, useEffectEvent, useState } from 'react';
import { useFormContext, useWatch } from 'react-hook-form';
import { useTranslation } from 'react-i18next';
import { View } from 'react-native';
import { fetchTemplate } from '@/api/templates';
import type { TemplateType } from '@/core/enums';
import { alreadyTold } from '@/core/errors';
import { useCanUser } from '@/domain/permissions/can_user';
import { useTemplates } from '@/domain/templates/hooks';
import type { Id, TemplateRecord } from '@/store/records';
import { Field, FieldLabel, FormField } from '@/ui/form';
import { OptionPicker } from '@/ui/option_picker';

type Details = NonNullable<TemplateRecord['json']>;

export interface TemplateSelectorProps {
  type: TemplateType;
  /** writes the choice into the field `template_id` of the form around it */
  formField?: boolean;
  /** the choice of no template */
  placeholder?: string;
  /** without `formField` */
  onChange?: (templateId: Id | null) => void;
  /** gets what a form is filled with: that of the template chosen last, and nothing after "No template" */
  onDetailsGet?: (details: Details) => void;
}

/** Lets the user begin with a template. It shows nothing where there are none. */
export function TemplateSelector({ type, ...props }: TemplateSelectorProps) {
  return useCanUser('viewTemplate') ? <Selector type={type} {...props} /> : null;
}

function Selector({ type, formField, placeholder, onChange, onDetailsGet }: TemplateSelectorProps) {
  const { t } = useTranslation('template');
  const form = useFormContext();
  const templates = useTemplates(type);
  if (!templates.length) return null;

  const none = placeholder ?? t('select.blank');
  const choice = { templates, none, onDetailsGet };
  return formField && form ? <FormChoice {...choice} /> : <PlainChoice {...choice} onChange={onChange} />;
}

interface ChoiceProps extends Pick<TemplateSelectorProps, 'onChange' | 'onDetailsGet'> {
  templates: readonly TemplateRecord[];
  /** the choice of no template */
  none: string;
}

function PlainChoice({ templates, none, onChange, onDetailsGet }: ChoiceProps) {
  const { t } = useTranslation('template');
  const [selected, setSelected] = useState<Id | null>(null);
  useTemplateDetails(selected, onDetailsGet);
  const options = templates.map(({ id, name }) => ({ id: id as Id | null, text: name ?? '' }));
  return (
    <View style={{ gap: 4 }}>
      <FieldLabel>{t('select.label')}</FieldLabel>
      <OptionPicker
        label={t('select.label')}
        options={[{ id: null, text: none }, ...options]}
        selected={selected}
        onChange={({ id }) => {
          setSelected(id);
          onChange?.(id);
        }}
      />
    </View>
  );
}

function FormChoice({ templates, none, onDetailsGet }: ChoiceProps) {
  const { t } = useTranslation('template');
  useTemplateDetails(useWatch({ name: 'template_id' }), onDetailsGet);
  const options = templates.map(({ id, name }) => ({ value: id, label: name ?? '' }));
  return (
    <FormField label={t('select.label')}>
      <Field
        type="select"
        name="template_id"
        placeholder={t('select.placeholder')}
        options={[{ value: '', label: none }, ...options]}
      />
    </FormField>
  );
}

/** Fetches the template afresh. An answer that comes after another choice is nobody's any more. */
function useTemplateDetails(templateId: Id | null | undefined, onDetailsGet: ChoiceProps['onDetailsGet']) {
  const tell = useEffectEvent((template: TemplateRecord) => onDetailsGet?.(template.json ?? { ...template }));
  useEffect(() => {
    if (!templateId) return;
    let isChosen = true;
    fetchTemplate(templateId).then((template) => isChosen && tell(template), alreadyTold);
    return () => {
      isChosen = false;
    };
  }, [templateId]);
}
