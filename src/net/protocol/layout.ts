import protobuf from 'protobufjs';

export type Values = Record<string, unknown>;

const wires = { int32: 0, uint32: 0, int64: 0, bool: 0, double: 1, string: 2, record: 2 };
export type ValueType = keyof typeof wires;
const valueTypes = Object.keys(wires) as ValueType[];

export interface Field {
  name: string;
  /** For errors: the record and the field. */
  path: string;
  number: number;
  /** Place among the fields of its record. */
  place: number;
  form: 'one' | 'list' | 'map';
  type: ValueType;
  wire: number;
  /** What a record holds, or an entry of a map: its key and its value. */
  record: Layout | undefined;
}

export interface Layout {
  fields: Field[];
  byNumber: (Field | undefined)[];
}

/** The layout of each type by its bare name, whatever package it is in. */
export function layoutsOf(schemas: Iterable<string>): Map<string, Layout> {
  const root = new protobuf.Root();
  for (const schema of schemas) protobuf.parse(schema, root, { keepCase: true });
  root.resolveAll();
  const layouts = new Map<protobuf.ReflectionObject, Layout>();

  function layoutOf(type: protobuf.Type): Layout {
    const known = layouts.get(type);
    if (known) return known;
    const layout: Layout = { fields: [], byNumber: [] };
    layouts.set(type, layout);
    for (const [name, field] of Object.entries(type.fields)) {
      const { id, resolvedType } = field;
      const path = `${type.name}.${name}`;
      const record = resolvedType instanceof protobuf.Type ? layoutOf(resolvedType) : undefined;
      const value = { type: record ? 'record' : field.type, record };
      if (field instanceof protobuf.MapField) {
        if (!field.keyType.includes('int')) throw new Error(`${path}: keys must be whole numbers`);
        const entry: Layout = { fields: [], byNumber: [] };
        add(entry, { name: 'key', path, number: 1, form: 'one', type: field.keyType, record: undefined });
        add(entry, { name: 'value', path, number: 2, form: 'one', ...value });
        add(layout, { name, path, number: id, form: 'map', type: 'record', record: entry });
      } else add(layout, { name, path, number: id, form: field.repeated ? 'list' : 'one', ...value });
    }
    return layout;
  }

  const types = [root, ...root.nestedArray]
    .flatMap((space) => (space instanceof protobuf.Namespace ? space.nestedArray : []))
    .filter((each) => each instanceof protobuf.Type);
  return new Map(types.map((type) => [type.name, layoutOf(type)]));
}

function add(layout: Layout, field: Omit<Field, 'place' | 'wire' | 'type'> & { type: string }): void {
  const { path, number } = field;
  const type = valueTypes.find((each) => each === field.type);
  if (!type) throw new Error(`${path}: ${field.type} is not supported`);
  const { name, form, record } = field;
  const added = { name, path, number, place: layout.fields.length, form, type, wire: wires[type], record };
  layout.fields.push(added);
  layout.byNumber[number] = added;
}
