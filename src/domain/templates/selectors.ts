import type { TemplateType } from '@/core/enums';
import { makeFindRecord, makeListSelector } from '@/domain/list_selector';
import { compareNames, toTime } from '@/domain/sorting';
import type { TemplateRecord } from '@/store/records';

const findTemplate = makeFindRecord<TemplateRecord>((template, id) => template.id === id);

const getOfType = makeListSelector(
  (type: TemplateType) => (template: TemplateRecord) => !template.removed && template.type === type,
  {
    compare: (a, b) =>
      compareNames(a, b) || toTime(a.created_at, Infinity) - toTime(b.created_at, Infinity) || 0,
  },
);

/** The template with that id, whatever its state. */
export const makeGetTemplate = () => findTemplate;
/** Those of one type by name; of two with one name the older comes first. */
export const makeGetTemplates = () => getOfType;
