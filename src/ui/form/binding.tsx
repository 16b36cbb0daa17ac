import type { ReactNode } from 'react';
import { type Control, type RegisterOptions, useController, useFormContext } from 'react-hook-form';

export interface BindingProps {
  name?: string;
  rules?: Omit<RegisterOptions, 'valueAsNumber' | 'valueAsDate' | 'setValueAs'>;
  /** without it the field belongs to the `SmartForm` around it */
  control?: Control<any>;
}

/** A field of a form, as its input sees it. Outside of forms there is none. */
export type BoundField = { value: any; onChange: (value: any) => void; onBlur: () => void } | undefined;

interface Props extends BindingProps {
  children: (field: BoundField) => ReactNode;
}

/** Hands an input the field that it stands for. */
export function Binding({ name, control, rules, children }: Props) {
  const form = useFormContext();
  const owner = control ?? (form as typeof form | null)?.control;
  if (!owner || !name) return children(undefined);
  return (
    <Bound name={name} rules={rules} control={owner}>
      {children}
    </Bound>
  );
}

function Bound({ name, rules, control, children }: Props & { name: string }) {
  const { field } = useController({ name, rules, control });
  return children(field);
}
