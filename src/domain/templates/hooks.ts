import { useSelector } from 'react-redux';
import type { TemplateType } from '@/core/enums';
import { useFetchedList } from '@/domain/fetch_missing';
import type { TemplateRecord } from '@/store/records';
import type { RootState } from '@/store/root_reducer';
import { fetchTemplates } from './actions';
import { makeGetTemplates } from './selectors';

const getTemplates = makeGetTemplates();

/** The team's templates of a type; the first that asks has them fetched. */
export function useTemplates(type: TemplateType): readonly TemplateRecord[] {
  useFetchedList(
    ({ templates }) => templates.fetchInfo[type],
    () => fetchTemplates(type),
  );
  return useSelector(({ templates }: RootState) => getTemplates(templates.items, type));
}
