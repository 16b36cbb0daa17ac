import { useMemo } from 'react';
import { useProjects } from '@/domain/projects/hooks';
import { useSubteams } from '@/domain/subteams/hooks';
import type { ProjectRecord } from '@/store/records';
import { ProjectAvatar } from '@/shared/people/avatars';
import { Field, type FieldProps } from '@/ui/form';

const toOption = ({ id, name = '' }: ProjectRecord) => ({
  value: id,
  label: name,
  icon: <ProjectAvatar id={id} size={24} />,
});

/** The user's projects, by portfolio; those outside of any portfolio come last. */
export function ProjectSelectField(field: Omit<FieldProps, 'type' | 'options'>) {
  const { data: projects } = useProjects();
  const { data: subteams } = useSubteams(projects);
  const options = useMemo(() => {
    if (!subteams.length) return projects.map(toOption);
    const ofSubteam = (id: string) => projects.filter(({ subteam }) => subteam === id);
    const grouped = new Set(subteams.map(({ id }) => id));
    const others = projects.filter(({ subteam }) => !subteam || !grouped.has(subteam));
    return [
      ...subteams.map(({ id, name = '' }) => ({ label: name, options: ofSubteam(id).map(toOption) })),
      { label: 'Other projects', options: others.map(toOption) },
    ];
  }, [projects, subteams]);
  return projects.length ? <Field {...field} type="select" options={options} /> : null;
}
